#pragma once

#include <deque>
#include <memory>

#include "engine/canvas/InputField.h"
#include "framework/console/Console.h"
#include "framework/console/IConsoleWindow.h"
#include "framework/ui/ScrolledSlots.h"

namespace framework {

/// The console's window: what was printed, and a line to type in. What is printed while it is closed
/// waits until it opens again. Much text comes in little by little, so that no frame waits for it.
class ConsoleBehaviour final : public engine::Component, public IConsoleWindow {
public:
    static void Describe(engine::Descriptor<ConsoleBehaviour>& d);

    void Setup(std::shared_ptr<Console> console) { _console = std::move(console); }
    void AddText(Priority priority, const std::string& text);

    /// Runs what was typed.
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
    /// The key that opens the window also types.
    void FixInput();

    engine::Ref<ScrolledSlots> _slots;
    engine::Ref<engine::ScrollRect> _scroll;
    engine::Ref<engine::InputField> _inputField;
    std::shared_ptr<Console> _console;
    std::deque<Line> _queue;
    int _visibleCount = 0;
    /// To be done when the layout knows where that is.
    bool _scrollsToEnd = false;
};

}  // namespace framework
