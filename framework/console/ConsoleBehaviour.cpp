#include "framework/console/ConsoleBehaviour.h"

#include <limits>

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "framework/console/ConsoleTextSlot.h"
#include "framework/core/Bind.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/ui/Slots.h"

namespace framework {
namespace {

/// The most text that is added in one frame, in bytes, so that long output doesn't stall the game.
constexpr std::size_t CHARACTERS_A_FRAME = 1500;
/// The cost of each line on top of its text, in the same unit: even an empty line takes time to lay out.
constexpr std::size_t LINE_COST = 30;
constexpr std::size_t LONGEST_PIECE = CHARACTERS_A_FRAME - LINE_COST;
/// Each page has its own layout, so that new lines don't cause a new layout of all old ones.
constexpr int LINES_PER_PAGE = 40;

/// Returns the length of the first piece of a text that can be added in one frame. A long text is cut after
/// the last line break that fits or, if there is none, preferably after a space or comma.
std::size_t FindPieceEnd(std::string_view text) {
    if (text.size() <= LONGEST_PIECE) return text.size();
    const std::string_view piece = text.substr(0, LONGEST_PIECE);
    for (const std::string_view ends : {"\n", ", "})
        if (const std::size_t end = piece.find_last_of(ends); end != std::string_view::npos) return end + 1;
    // Don't split a UTF-8 character.
    std::size_t end = LONGEST_PIECE;
    while (end > 1 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80) --end;
    return end;
}

}  // namespace

void ConsoleBehaviour::Describe(engine::Descriptor<ConsoleBehaviour>& d) {
    d.RequiredFields<&ConsoleBehaviour::_slots, &ConsoleBehaviour::_scroll, &ConsoleBehaviour::_inputField>();
    d.Methods<&ConsoleBehaviour::Execute, &ConsoleBehaviour::Complete, &ConsoleBehaviour::PrevCommand,
              &ConsoleBehaviour::NextCommand, &ConsoleBehaviour::Close>();
}

void ConsoleBehaviour::AddText(Priority priority, const std::string& text) {
    std::string_view rest = text;
    do {
        const std::size_t end = FindPieceEnd(rest);
        std::string_view piece = rest.substr(0, end);
        rest.remove_prefix(end);
        // The next piece starts on a new line anyway.
        if (!rest.empty() && piece.ends_with('\n')) piece.remove_suffix(1);
        _queue.push_back({priority, std::string(piece)});
    } while (!rest.empty());
}

void ConsoleBehaviour::Execute() {
    const std::string text = _inputField->Text();
    // Scroll to the command's output, even if the developer has scrolled up.
    _scrollsToEnd = true;
    AddText(Priority::Trace, _console ? _console->Shell()->MaskSecrets(text) : text);
    _inputField->SetText("");
    // The return key ends the editing after this call, so select the input field again in the next frame.
    FocusNextFrame();
    if (_console) _console->Shell()->Execute(text);
}

void ConsoleBehaviour::Complete() {
    SetInput(_console ? _console->Shell()->AutoComplete(_inputField->Text()) : "");
    FocusInput();
}

void ConsoleBehaviour::PrevCommand() {
    if (_console) _console->Shell()->History().MoveToPrevious();
    ShowFromHistory();
}

void ConsoleBehaviour::NextCommand() {
    if (_console) _console->Shell()->History().MoveToNext();
    ShowFromHistory();
}

void ConsoleBehaviour::OnEnable() {
    Services::Add(typeid(IConsoleWindow), static_cast<IConsoleWindow*>(this), this);
    FocusInput();
    FocusNextFrame();
}

void ConsoleBehaviour::OnDisable() {
    Services::Remove(typeid(IConsoleWindow));
}

void ConsoleBehaviour::Update() {
    std::vector<Line> added;
    for (std::size_t room = CHARACTERS_A_FRAME;
         !_queue.empty() && _queue.front().text.size() + LINE_COST <= room; _queue.pop_front()) {
        room -= _queue.front().text.size() + LINE_COST;
        added.push_back(std::move(_queue.front()));
    }
    if (!added.empty()) Show(added);
}

void ConsoleBehaviour::LateUpdate() {
    if (std::exchange(_scrollsToEnd, false)) _scroll->SetNormalizedPosition(1, 0);
    // Close the console only after `Update`, in which the panels check the same key: they ignore it while the
    // console is open.
    if (GetEngine().Get<engine::EventSystem>().WentDown(engine::Key::Escape)) Close();
}

void ConsoleBehaviour::Show(std::span<const Line> added) {
    _scrollsToEnd = _scrollsToEnd || IsAtEnd();
    const int first = _visibleCount;
    _visibleCount += static_cast<int>(added.size());
    const auto setUpLine = [&](ConsoleTextSlot& slot, int i) {
        if (i < first) return;
        const Line& line = added[static_cast<std::size_t>(i - first)];
        slot.Set(line.priority, line.text);
    };
    // Full pages stay unchanged, so they don't need a new layout.
    const int pageCount = (_visibleCount + LINES_PER_PAGE - 1) / LINES_PER_PAGE;
    _slots->RebuildSlots<Slots>(pageCount, [&](Slots& page, int number) {
        const int top = number * LINES_PER_PAGE;
        if (top + LINES_PER_PAGE <= first) return;
        page.RebuildSlots<ConsoleTextSlot>(std::min(LINES_PER_PAGE, _visibleCount - top),
                                           [&](ConsoleTextSlot& slot, int i) { setUpLine(slot, top + i); });
    });
}

bool ConsoleBehaviour::IsAtEnd() {
    constexpr float NEAR = 10;
    return _scroll->NormalizedPosition(1) * _scroll->Content()->Size().y < NEAR;
}

void ConsoleBehaviour::ShowFromHistory() {
    SetInput(_console ? _console->Shell()->History().GetCurrent().value_or("") : "");
}

void ConsoleBehaviour::SetInput(const std::string& text) {
    _inputField->SetText(text);
    _inputField->SetCaretPosition(std::numeric_limits<int>::max());
}

void ConsoleBehaviour::FocusInput() {
    if (!_inputField->Owner().IsActive()) return;
    _inputField->ActivateInputField();
    _inputField->SetCaretPosition(std::numeric_limits<int>::max());
}

void ConsoleBehaviour::FocusNextFrame() {
    const auto focus = [this] {
        FixInput();
        FocusInput();
    };
    if (auto* const runner = FindService<ICoroutineRunner>())
        runner->ScheduleWithFrames(1, Bind(this, focus));
}

void ConsoleBehaviour::FixInput() {
    if (_inputField->Text() == "`") _inputField->SetText("");
}

}  // namespace framework
