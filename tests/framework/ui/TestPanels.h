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

/// A panel that template data make whatever a test needs.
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
    }

    /// Whether panels take their time to come and go.
    inline static bool areAnimated = true;
    /// Can't be set up.
    inline static TestPanelType failing{};

    int tab = -1;
    int setups = 0;

private:
    /// As panels do that hold something for the player.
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

    /// What the player is asked when the back key leads out of the game.
    std::function<void()> closeTheGame;

private:
    void AdditionalConfiguration(const PanelSettings&) override {}
    void AdditionalSorting(std::span<Panel* const>) override {}
    void AskToCloseTheGame(std::function<void()> onClose) override { closeTheGame = std::move(onClose); }
};

}  // namespace framework
