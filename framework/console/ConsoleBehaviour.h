#pragma once

#include <deque>
#include <memory>

#include "engine/canvas/InputField.h"
#include "framework/console/Console.h"
#include "framework/console/IConsoleWindow.h"
#include "framework/ui/ScrolledSlots.h"

namespace framework {

/// The console's window, with its output and an input field. Text that is printed while the window is closed
/// appears when it opens. Long output is added over several frames, so that none of them takes long.
class ConsoleBehaviour final : public engine::Component, public IConsoleWindow {
public:
    static void Describe(engine::Descriptor<ConsoleBehaviour>& d);

    void Setup(std::shared_ptr<Console> console) { _console = std::move(console); }
    void AddText(Priority priority, const std::string& text);

    /// Runs the typed command.
    void Execute();
    void Complete();
    void PrevCommand();
    void NextCommand();
    void Close() { Owner().SetActive(false); }

private:
    struct Line {
        Priority priority;
        std::string text;
    };

    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void LateUpdate() override;

    void Show(std::span<const Line> added);
    bool IsAtEnd();
    void ShowFromHistory();
    void SetInput(const std::string& text);
    void FocusInput();
    void FocusNextFrame();
    /// Removes the backquote that the key for opening the window has typed into the input field.
    void FixInput();

    engine::Ref<ScrolledSlots> _slots;
    engine::Ref<engine::ScrollRect> _scroll;
    engine::Ref<engine::InputField> _inputField;
    std::shared_ptr<Console> _console;
    std::deque<Line> _queue;
    int _visibleCount = 0;
    /// Whether to scroll to the end in `LateUpdate`, when the layout knows the position of the new lines.
    bool _scrollsToEnd = false;
};

}  // namespace framework
