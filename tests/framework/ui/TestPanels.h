#pragma once

#include "engine/motion/tween/TweenAnimation.h"
#include "framework/ui/PanelsManager.h"

namespace framework {

enum class TestPanelType : std::int32_t { None, Home, Shop, Hero, Popup, Confirm, Cover, Lost };

}  // namespace framework

template <>
struct engine::EnumNames<framework::TestPanelType> {
    using enum framework::TestPanelType;
    static constexpr std::pair<std::string_view, framework::TestPanelType> VALUES[] = {
        {"None", None},   {"Home", Home},       {"Shop", Shop},   {"Hero", Hero},
        {"Popup", Popup}, {"Confirm", Confirm}, {"Cover", Cover}, {"Lost", Lost}};
};

namespace framework {

/// A panel whose type and animations are set by templates.
class TestPanel final : public GamePanel<TestPanelType, PanelSettings> {
public:
    static void Describe(engine::Descriptor<TestPanel>& d) {
        d.Base<GamePanel>();
        d.Field("_type", &TestPanel::_type);
        d.Field("_showAnimation", &TestPanel::_showAnimation);
        d.Field("_hideAnimation", &TestPanel::_hideAnimation);
    }

    TestPanelType Type() const override { return _type; }
    void OnSetup(const PanelConfig*, int tabIndex) override {
        tab = tabIndex;
        ++setups;
        if (_type == failing) throw std::runtime_error("a faulty panel");
        if (_type == closing) ForceClose();
    }

    /// Whether panels are shown and hidden with an animation.
    inline static bool areAnimated = true;
    /// The type of panel whose setup throws an exception.
    inline static TestPanelType failing{};
    /// The type of panel that closes itself while it is set up.
    inline static TestPanelType closing{};

    int tab = -1;
    int setups = 0;

private:
    /// Clears the tab, as real panels clear their content.
    void OnDisable() override { tab = -1; }
    engine::Tween GenerateShowTween() override { return Play(_showAnimation); }
    engine::Tween GenerateHideTween() override { return Play(_hideAnimation); }
    static engine::Tween Play(const engine::Ref<engine::TweenAnimation>& animation) {
        return animation && areAnimated ? animation->Play() : engine::Tween();
    }

    TestPanelType _type{};
    engine::Ref<engine::TweenAnimation> _showAnimation;
    engine::Ref<engine::TweenAnimation> _hideAnimation;
};

class TestPanelsManager final : public PanelsManager<TestPanelType, PanelSettings> {
public:
    static void Describe(engine::Descriptor<TestPanelsManager>& d) { d.Base<PanelsManager>(); }

    using PanelsManager::ShowPanelAfterLoading;
    using PanelsManager::ShowPanelAlone;

    /// Set when the back key was pressed on the home panel. Call it to confirm that the game should quit.
    std::function<void()> closeTheGame;
    /// The panels on screen when they were last sorted. The frontmost is the last one.
    std::vector<TestPanelType> sorted;

private:
    void AdditionalConfiguration(const PanelSettings&) override {}
    void AdditionalSorting(std::span<Panel* const> currentOrder) override {
        sorted.clear();
        for (const Panel* const panel : currentOrder) sorted.push_back(panel->Type());
    }
    void AskToCloseTheGame(std::function<void()> onClose) override { closeTheGame = std::move(onClose); }
};

}  // namespace framework
