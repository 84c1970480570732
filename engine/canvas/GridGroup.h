#pragma once

#include "engine/canvas/LayoutGroup.h"

namespace engine {

/// Arranges its children in cells of equal size, row by row or column by column.
class GridGroup : public LayoutGroup {
public:
    /// The corner where the first child is placed.
    enum class Corner { TopLeft, TopRight, BottomLeft, BottomRight };
    enum class Order { Rows, Columns };

    static void Describe(Descriptor<GridGroup>& d);

    Vec2 CellSize() const { return _cell; }
    void SetCellSize(Vec2 size) { Set(_cell, size); }
    Vec2 Spacing() const { return _spacing; }
    void SetSpacing(Vec2 spacing) { Set(_spacing, spacing); }
    /// 0 means that the number isn't fixed. If neither columns nor rows are fixed, there are as many columns
    /// as fit into the width.
    int Columns() const { return _columns; }
    void SetColumns(int columns) { Set(_columns, columns); }
    int Rows() const { return _rows; }
    void SetRows(int rows) { Set(_rows, rows); }
    Corner StartCorner() const { return _start; }
    void SetStartCorner(Corner corner) { Set(_start, corner); }
    Order FillOrder() const { return _order; }
    void SetFillOrder(Order order) { Set(_order, order); }

    void ApplyLayout(int axis) override;

private:
    SizeRequest Measure(int axis) override;
    int Count();
    int ColumnsFor(int count) const;
    /// Returns the size of this many cells, including the spacing between them.
    float Extent(int cells, int axis) const;

    Vec2 _cell{100, 100};
    Vec2 _spacing;
    int _columns = 0;
    int _rows = 0;
    Corner _start = Corner::TopLeft;
    Order _order = Order::Rows;
};

template <>
struct EnumNames<GridGroup::Corner> {
    using Corner = GridGroup::Corner;
    static constexpr std::pair<std::string_view, Corner> VALUES[] = {{"topLeft", Corner::TopLeft},
                                                                     {"topRight", Corner::TopRight},
                                                                     {"bottomLeft", Corner::BottomLeft},
                                                                     {"bottomRight", Corner::BottomRight}};
};

template <>
struct EnumNames<GridGroup::Order> {
    static constexpr std::pair<std::string_view, GridGroup::Order> VALUES[] = {
        {"rows", GridGroup::Order::Rows}, {"columns", GridGroup::Order::Columns}};
};

}  // namespace engine
