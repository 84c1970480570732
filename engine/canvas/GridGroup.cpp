/*
 * Arranges children in a grid of equal cells, one axis per call. `Measure` reports the size that
 * the grid asks for, and `ApplyLayout` gives the children their sizes and positions. Both take the
 * number of columns from `ColumnsFor` and derive the rows from it, so they agree on the shape. If
 * neither number is fixed, the columns depend on `Room(0)`, so a change of width can also change
 * the height.
 */
#include "engine/canvas/GridGroup.h"

#include "engine/core/Node.h"

namespace engine {
namespace {

// Rounds up, so that an incomplete line still counts: 7 children in 3 columns need (7 + 2) / 3 = 3
// rows. `by` must be positive.
int Divide(int count, int by) {
    return (count + by - 1) / by;
}

}  // namespace

void GridGroup::Describe(Descriptor<GridGroup>& d) {
    d.Base<LayoutGroup>();
    d.Property("cell", &GridGroup::CellSize, &GridGroup::SetCellSize);
    d.Property("spacing", &GridGroup::Spacing, &GridGroup::SetSpacing);
    d.Property("columns", &GridGroup::Columns, &GridGroup::SetColumns);
    d.Property("rows", &GridGroup::Rows, &GridGroup::SetRows);
    d.Property("start", &GridGroup::StartCorner, &GridGroup::SetStartCorner);
    d.Property("order", &GridGroup::FillOrder, &GridGroup::SetFillOrder);
}

void GridGroup::ApplyLayout(int axis) {
    const int count = Count();
    // `ColumnsFor` must not see a count of 0, because `std::clamp` requires that its upper limit
    // isn't below 1 here.
    if (count == 0) return;
    const int columns = ColumnsFor(count);
    const int rows = Divide(count, columns);
    const int lines = axis == 0 ? columns : rows;
    const bool isMirrored = axis == 0 ? _start == Corner::TopRight || _start == Corner::BottomRight
                                      : _start == Corner::BottomLeft || _start == Corner::BottomRight;
    // The alignment divides the room that is left over. Two columns of 100 with a spacing of 10
    // take 210, so in a room of 300 a fraction of 0.5 adds 45 to the padding.
    const float start =
        PaddingBefore(axis) + (Room(axis) - Extent(lines, axis)) * FractionBefore(ChildAlign())[axis];

    int index = 0;
    for (const LayoutItem& item : Items()) {
        if (item.IgnoresLayout()) continue;
        // With 7 children in 3 columns and 3 rows, index 5 is in column 2 of row 1 when filling
        // rows, but in column 1 of row 2 when filling columns.
        const int column = _order == Order::Rows ? index % columns : index / rows;
        const int row = _order == Order::Rows ? index / columns : index % rows;
        const int line = axis == 0 ? column : row;
        Give(item, axis, _cell[axis]);
        Place(item, axis,
              start +
                  (_cell[axis] + _spacing[axis]) * static_cast<float>(isMirrored ? lines - 1 - line : line));
        ++index;
    }
}

LayoutGroup::SizeRequest GridGroup::Measure(int axis) {
    const int count = Count();
    if (count == 0) return {};
    if (axis == 0) {
        const bool isFlexible = _columns <= 0 && _rows <= 0;
        const float width = Extent(isFlexible ? count : ColumnsFor(count), 0);
        // A flexible grid can shrink to one column, so it gives a single cell first and then the
        // width of all children side by side.
        return {isFlexible ? _cell.x : width, width, 0};
    }
    const float height = Extent(Divide(count, ColumnsFor(count)), 1);
    return {height, height, 0};
}

int GridGroup::Count() {
    return static_cast<int>(std::ranges::count_if(Items(), [](const auto& i) { return !i.IgnoresLayout(); }));
}

int GridGroup::ColumnsFor(int count) const {
    if (_columns > 0) return _columns;
    if (_rows > 0) return Divide(count, _rows);
    // The small tolerance prevents rounding errors from removing the last column when the width was
    // calculated to fit these cells exactly.
    const float cells = (Room(0) + _spacing.x + 0.01f) / std::max(1.0f, _cell.x + _spacing.x);
    // Cells of 100 with a spacing of 10 in a room of 320 give 330.01 / 110, so 3 columns. At least
    // one column remains if even a single cell is too wide.
    return std::clamp(static_cast<int>(cells), 1, count);
}

float GridGroup::Extent(int cells, int axis) const {
    return _cell[axis] * static_cast<float>(cells) + _spacing[axis] * static_cast<float>(cells - 1);
}

}  // namespace engine
