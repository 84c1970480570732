#include "client/firstplay/InitialTutorial_Steps.h"

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/firstplay/TrainingScript.h"
#include "client/guild/ChooseGuildPanelV2.h"
#include "client/home/HomeMessages.h"
#include "client/hud/ItemAnimator.h"
#include "client/profiles/HeroBackpackBehaviour.h"
#include "client/tutorial/TutorialUtils.h"
#include "client/wardrobe/HeroEditPanel.h"
#include "engine/render/View.h"
#include "engine/render/text/RichText.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"
#include "game/rules/PlayerInventory.h"

namespace client {

using namespace StepScript;
using enum AvatarEmotion;

namespace {

constexpr const char* NEXT_DIALOGUE = "next_dialogue";
constexpr const char* NEXT_MESSAGE = "tutorial_guild_master_message";

constexpr std::uint64_t JACKET = 256;
constexpr std::uint64_t CHEST_KEY = 153;

/// How long the player can read before the hand points to the next tap.
constexpr float READING_SECONDS = 5;
/// How long the player can try on clothes before the hand points to the way out.
constexpr float DRESSING_SECONDS = 15;
constexpr float CHOOSING_SECONDS = 10;
/// How long to wait for the jacket. The server gives it when the player's progress is saved.
constexpr float SECONDS_FOR_JACKET = 10;

/// A step past the end of the tutorial, so that players who have chosen their name don't start again.
constexpr std::int32_t DONE = 999;

/// Whether the wardrobe shows the item: the player must own it, and the server's catalogue must contain it.
bool IsInWardrobe(std::uint64_t skin) {
    const auto* const game = GameServices::Gameplay();
    const auto* const catalogue = GameServices::Data(&game::model::Root::staticSkins);
    return game && game->PlayerInventory().HasSkin(skin) && catalogue && catalogue->Get(skin);
}

HeroEditPanel* Editor() {
    return PanelsManager::GetShowedPanel<HeroEditPanel>(PanelType::HeroEdit);
}

/// Selects a group of items in the hero editor, which otherwise opens with the group that was selected last.
void ShowInEditor(game::model::SkinGroup group) {
    if (HeroEditPanel* const editor = Editor()) editor->MarkSelected({group});
}

void ShowWayOutOfEditor(bool isShown) {
    if (HeroEditPanel* const editor = Editor()) editor->ChangeTapToCloseVisible(isShown);
}

/// Makes the hero editor lead to the home screen. Otherwise the profile, from which the player opened it,
/// would flash up in between.
void ReturnHomeFromEditor() {
    if (HeroEditPanel* const editor = Editor())
        editor->SetCloseAction([](PanelType) { PanelsManager::ShowWhenReady(PanelType::Main); });
}

/// Returns a message from the guild master for the home screen. By default, it asks the player to tap it.
HomeMessageConfig HomeDialogue(const char* tag, AvatarEmotion emotion = Normal) {
    HomeMessageConfig config = Dialogue(tag);
    config.showTapToContinue = true;
    config.guildMasterEmotion = emotion;
    return config;
}

HomeMessageConfig WithTextAtOnce(HomeMessageConfig config) {
    config.animateText = false;
    return config;
}

Step ShowDialogue(Fields fields, HomeMessageConfig config) {
    fields.tag = NEXT_DIALOGUE;
    fields.sendToBI = true;
    fields.onStart = [prepare = std::move(fields.onStart), config = std::move(config)] {
        if (prepare) prepare();
        InPanel(PanelType::Main, [config] { StepScript::ShowDialogue(config); });
    };
    return HighlightTutorialTag(std::move(fields));
}

Step ShowDialogue(const char* name, const char* tag, AvatarEmotion emotion = Normal) {
    return ShowDialogue({.name = name, .showMarkerDelay = READING_SECONDS}, HomeDialogue(tag, emotion));
}

Step ShowMainPanel() {
    return Make(
        {.name = "show main panel", .blockInput = true, .sendToBI = true, .restoreState = 1, .onStart = [] {
             InPanel(PanelType::Main, Hold());
         }});
}

/// The player's hero runs in, with a backpack.
Step ShowDialogue1() {
    HomeMessageConfig config = HomeDialogue("TUTORIAL_1_1", Happy2);
    config.animate = config.showBackpack = true;
    config.ourHeroEmotionWhileAnimation = Tired;
    return ShowDialogue({.name = "dialogue 1"}, std::move(config));
}

Step ShowDialogue2() {
    HomeMessageConfig config = HomeDialogue("", Surprised);
    config.msg = "...";
    config.showBackpack = config.showSmell = true;
    return ShowDialogue({.name = "dialogue 2", .showMarkerDelay = READING_SECONDS}, std::move(config));
}

Step ShowDialogue3() {
    HomeMessageConfig config = HomeDialogue("TUTORIAL_1_2", Surprised);
    config.showBackpack = true;
    config.ourHeroEmotion = Crying;
    return ShowDialogue({.name = "dialogue 3", .showMarkerDelay = READING_SECONDS}, std::move(config));
}

Step ShowDialogue4() {
    HomeMessageConfig config = HomeDialogue("TUTORIAL_1_3", Happy2);
    config.showBackpack = true;
    return ShowDialogue({.name = "dialogue 4", .showMarkerDelay = READING_SECONDS}, std::move(config));
}

/// Lets a gift fly from the guild master to a button of the menu, and keeps the tutorial at this step until
/// it has arrived.
template <class TAnimator>
void AnimateFromGuildMaster(std::uint64_t skin, Action onFinish) {
    auto* const animator = GameServices::GetService<TAnimator>();
    if (!animator) return;
    const auto* const messages = GameServices::GetService<HomeMessages>();
    const engine::Vec2 start =
        messages ? engine::View::Main().ToScreen(messages->GuildMasterPosition()) : engine::Vec2();
    const auto release = Hold();
    animator->Animate(start, skin, [onFinish = std::move(onFinish), release] {
        if (onFinish) onFinish();
        release();
    });
}

/// Keeps the guild master's message on screen without its buttons, while the gift is flying.
void ShowMessageWithoutButtons(const char* tag, bool showBackpack) {
    HomeMessageConfig config = WithTextAtOnce(HomeDialogue(tag, Happy2));
    config.showBackpack = showBackpack;
    config.showDialogueButton = config.showTapToContinue = false;
    StepScript::ShowDialogue(std::move(config));
}

Step AnimateItemFromGuildMaster() {
    return Make({.blockInput = true, .onStart = [] {
                     ShowMessageWithoutButtons("TUTORIAL_1_3", true);
                     AnimateFromGuildMaster<HeroItemAnimator>(JACKET, [] { MarkAsNew(JACKET); });
                 }});
}

Step OpenHeroTab() {
    return HighlightTutorialTag({.name = "open hero tab",
                                 .tag = "hero_tab_button",
                                 .showMarker = true,
                                 .sendToBI = true,
                                 .onStart =
                                     [] {
                                         CoverPanels(0.5f);
                                         // After the first training, the player is still in the training
                                         // panel, which has a cover of its own.
                                         if (auto* const training = TrainingScript::ShownPanel())
                                             training->DarkenAll();
                                         HomeMessageConfig config = HomeDialogue("TUTORIAL_1_4", Happy2);
                                         config.showBackpack = true;
                                         config.showTapToContinue = config.showDialogueButton = false;
                                         StepScript::ShowDialogue(std::move(config));
                                     },
                                 .onFinish = Uncover});
}

Step WaitForHeroPanel(std::int32_t restoreState, std::int32_t returnToStep, std::uint64_t newSkin,
                      Action onOpened = {}) {
    return Make({.name = "opened hero panel",
                 .blockInput = true,
                 .sendToBI = true,
                 .restoreState = restoreState,
                 .returnToStep = returnToStep,
                 .onStart = [=] {
                     MarkAsNew(newSkin);
                     InPanel(PanelType::Hero, [onOpened, release = Hold()] {
                         if (onOpened) onOpened();
                         release();
                     });
                 }});
}

void PointAtBackpack() {
    if (auto* const backpack = GameServices::GetService<HeroBackpackBehaviour>())
        backpack->ChangeBackpackState(true);
}

Step WearCosmetic() {
    return HighlightTutorialTag({.name = "tap on item",
                                 .tag = "hero_cosmetic_256",
                                 .showMarkerDelay = SETTLING_SECONDS,
                                 .sendToBI = true,
                                 .onStart =
                                     [] {
                                         InPanel(PanelType::HeroEdit, [] {
                                             ShowInEditor(game::model::SkinGroup::Armor);
                                             CoverPanels(0.5f);
                                             RemoveDialogue();
                                         });
                                         // Skip this step if the server doesn't send the jacket in time:
                                         // there is nothing to tap then.
                                         const auto skip = [release = Hold()] {
                                             if (!IsInWardrobe(JACKET)) release();
                                         };
                                         TutorialUtils::WaitSeconds(SECONDS_FOR_JACKET, skip);
                                     },
                                 .onFinish = [] { CoverPanels(0); }});
}

Step HighlightEditHeadTabButton(std::int32_t returnToStep) {
    return HighlightTutorialTag({.name = "tap head button",
                                 .tag = "hero_edit_head_tab_button",
                                 .sendToBI = true,
                                 .restoreState = 2,
                                 .returnToStep = returnToStep});
}

/// Waits for a tap on the guild master's message, which `fields.onStart` shows in front of the current panel.
Step ShowTutorialGuildMasterMessage(Fields fields) {
    fields.tag = NEXT_MESSAGE;
    fields.sendToBI = true;
    fields.showMarkerDelay = READING_SECONDS;
    return HighlightTutorialTag(std::move(fields));
}

Step ExplainEditor(std::int32_t returnToStep) {
    return ShowTutorialGuildMasterMessage(
        {.name = "guild master dialogue",
         .restoreState = 2,
         .returnToStep = returnToStep,
         .onStart =
             [] {
                 InPanel(PanelType::HeroEdit, [] {
                     ShowWayOutOfEditor(false);
                     ShowMessageInFront({.tag = "TUTORIAL_2_1", .guildMasterEmotion = Happy2});
                 });
             },
         .onFinish =
             [] {
                 HideMessageInFront();
                 ShowWayOutOfEditor(true);
             }});
}

/// Gives the player time to dress the hero, until the editor is closed.
Step WaitForHeroEditPanelClose(std::optional<std::int32_t> returnToStep = {}) {
    return Make({.name = "wait for hero edit panel close",
                 .tag = "hero_edit_close",
                 .showHand = true,
                 .showMarkerDelay = DRESSING_SECONDS,
                 .sendToBI = true,
                 .returnToStep = returnToStep,
                 .onStart =
                     [] {
                         Hold();
                         ShowWayOutOfEditor(true);
                         ReturnHomeFromEditor();
                     },
                 .onFinish = [] { ShowWayOutOfEditor(false); }});
}

Step OpenMainPanel(std::int32_t restoreState, std::int32_t returnToStep) {
    return Make({.name = "open main panel",
                 .blockInput = true,
                 .sendToBI = true,
                 .restoreState = restoreState,
                 .returnToStep = returnToStep,
                 .onStart = [] {
                     InPanel(PanelType::Main, [release = Hold()] { TutorialUtils::WaitFrames(1, release); });
                 }});
}

Step ForceWeaponTab() {
    return Make({.onStart = [] {
        InPanel(PanelType::HeroEdit, [release = Hold()] {
            ShowInEditor(game::model::SkinGroup::Weapon);
            release();
        });
    }});
}

Step ClaimBattleReward() {
    HomeMessageConfig config = HomeDialogue("TUTORIAL_11_GIFT", Happy2);
    config.showClaimButton = true;
    config.rewardType = HomeMessageReward::Skin;
    config.skinId = CHEST_KEY;
    config.rewardAmount = 2;
    config.showDialogueButton = config.showTapToContinue = config.animateText = false;
    return HighlightTutorialTag({.name = "claim skirmish reward",
                                 .tag = "message_claim_button",
                                 .showMarkerDelay = SETTLING_SECONDS,
                                 .sendToBI = true,
                                 .onStart = [config] { StepScript::ShowDialogue(config); }});
}

Step AnimateFreeChests() {
    return Make({.blockInput = true, .onStart = [] {
                     ShowMessageWithoutButtons("TUTORIAL_11_GIFT", false);
                     AnimateFromGuildMaster<ShopItemAnimator>(CHEST_KEY, {});
                 }});
}

/// The guild master greets the player by name, in front of the guild choice.
Step ShowTutorialGuildMasterMessage2() {
    return ShowTutorialGuildMasterMessage(
        {.name = "gm message 1", .onStart = [] {
             auto* const localization = GameServices::Localization();
             const framework::Text name =
                 GameServices::Data(&game::model::Root::player, &game::model::Player::name);
             std::string shown = engine::EscapeRichText(name.value_or(""));
             if (engine::AffectsTextDirection(shown)) shown = engine::IsolateDirection(shown);
             const framework::FormatArgument arguments[] = {shown};
             ShowMessageInFront(
                 {.msg = localization ? localization->Translate("TUTORIAL_12_1", arguments) : "",
                  .guildMasterEmotion = Happy2});
         }});
}

Step ShowTutorialGuildMasterMessage3() {
    return ShowTutorialGuildMasterMessage(
        {.name = "gm message 2",
         .onStart = [] { ShowMessageInFront({.tag = "TUTORIAL_12_2", .guildMasterEmotion = Happy}); },
         .onFinish = HideMessageInFront});
}

/// Makes the name popup continue with the guild choice when it closes. Otherwise the home screen would flash
/// up in between.
void ContinueAfterNamePopup(const Action& goOn) {
    if (auto* const popup = PanelsManager::GetShowedPanel<GamePanel>(PanelType::ChangePlayerName))
        popup->SetCloseAction([goOn](PanelType) { goOn(); });
}

Step ShowChangePlayerNamePopup() {
    return Make({.name = "name changed",
                 .sendToBI = true,
                 .returnToStep = DONE,
                 .saveOnEndpoint = "player/changename",
                 .onStart = [] {
                     const Action goOn = Hold();
                     TutorialUtils::WaitForPanelClosed(PanelType::ChangePlayerName, goOn);
                     InPanel(PanelType::ChangePlayerName, [goOn] { ContinueAfterNamePopup(goOn); });
                 }});
}

Step ChooseGuild() {
    return Make({.name = "show choose guild panel", .sendToBI = true, .onStart = [] {
                     PanelsManager::ShowWhenReady(
                         PanelType::ChooseGuildPanelV2,
                         framework::MakeConfig(GuildSearchPanelConfig{.showBottom = true}));
                 }});
}

/// Whether the guild choice is open and nothing covers it.
bool IsChoosingGuild() {
    return !PanelsManager::IsCovered(PanelType::ChooseGuildPanelV2);
}

/// Whether nothing covers the guild choice, and the first guild in its list is a recommended one. While the
/// player searches by name, the first guild may not accept new members, or the list may be empty.
bool IsFirstGuildRecommended() {
    const auto* const guilds =
        PanelsManager::GetShowedPanel<ChooseGuildPanelV2>(PanelType::ChooseGuildPanelV2);
    return IsChoosingGuild() && (!guilds || guilds->OffersRecommended());
}

void ExplainGuildNumbers() {
    auto* const guilds = PanelsManager::GetShowedPanel<ChooseGuildPanelV2>(PanelType::ChooseGuildPanelV2);
    if (guilds && IsChoosingGuild()) guilds->ShowTooltipOnFirstSlot();
}

Step JoinedTheGuild() {
    const auto help = [] {
        ShowMessageInFront({.tag = "TUTORIAL_12_3",
                            .showDialogueButton = false,
                            .showCloseButton = true,
                            .guildMasterEmotion = Happy});
    };
    return Make({.name = "joined the guild",
                 .tag = "guild_slot_join",
                 .sendToBI = true,
                 .saveOnEndpoint = "guild/join",
                 .onStart =
                     [help] {
                         Hold();
                         // Unblock the menu, as the trainings may have blocked taps on it.
                         Uncover();
                         // Wait a moment, as any tap closes these explanations, even the second half of a
                         // double tap.
                         TutorialUtils::WaitSeconds(SETTLING_SECONDS, ExplainGuildNumbers);
                         TutorialUtils::WaitSeconds(CHOOSING_SECONDS, [help] {
                             TutorialUtils::WaitUntil(IsFirstGuildRecommended, help);
                         });
                     },
                 .onFinish = HideMessageInFront});
}

}  // namespace

const Steps& InitialTutorial_Steps::Get() {
    if (!_steps.empty()) return _steps;
    const auto here = [this] { return static_cast<std::int32_t>(_steps.size()); };
    const auto add = [this](Step step) { _steps.push_back(std::move(step)); };
    const auto addAll = [this](const Steps& steps) {
        _steps.insert(_steps.end(), steps.begin(), steps.end());
    };

    add(ShowMainPanel());
    add(ShowDialogue1());
    add(ShowDialogue2());
    add(ShowDialogue3());
    add(ShowDialogue4());
    add(AnimateItemFromGuildMaster());
    add(OpenHeroTab());
    add(WaitForHeroPanel(3, here(), JACKET, PointAtBackpack));
    add(HighlightTutorialTag({.name = "tap edit button", .tag = "hero_edit_button", .sendToBI = true}));
    add(WearCosmetic());
    add(HighlightEditHeadTabButton(here() + 1));
    add(ExplainEditor(here()));
    add(WaitForHeroEditPanelClose());
    add(OpenMainPanel(3, here()));
    add(ShowDialogue({.name = "dialogue before battle", .showMarkerDelay = READING_SECONDS},
                     WithTextAtOnce(HomeDialogue("TUTORIAL_3_1"))));
    _firstTraining = here();
    addAll(_training1.Get(_firstTraining));

    add(OpenHeroTab());
    add(WaitForHeroPanel(5, here(), TRAINING_SWORD));
    add(HighlightTutorialTag({.name = "open hero edit panel", .tag = "hero_edit_button", .sendToBI = true}));
    add(ForceWeaponTab());
    add(WaitForHeroEditPanelClose(here() + 1));
    add(OpenMainPanel(5, here()));
    add(ShowDialogue("dialogue 1 before training 2", "TUTORIAL_5_1"));
    add(ShowDialogue("dialogue 2 before training 2", "TUTORIAL_5_2"));
    addAll(_training2.Get(here()));

    add(ShowDialogue(
        {.name = "dialogue 1 before skirmish", .showMarkerDelay = READING_SECONDS, .restoreState = 8},
        HomeDialogue("TUTORIAL_8_1", Scared)));
    add(ShowDialogue("dialogue 2 before skirmish", "TUTORIAL_8_2", Scared));
    add(ShowDialogue("dialogue 2 before skirmish", "TUTORIAL_8_3"));
    addAll(_training3.Get(here()));

    add(ShowDialogue({.name = "dialogue after skirmish",
                      .showMarkerDelay = READING_SECONDS,
                      .onStart = [] { Trainings::FinishBattle(THIRD_TRAINING); }},
                     WithTextAtOnce(HomeDialogue("TUTORIAL_11_1", Happy2))));
    add(ShowDialogue({.name = "dialogue 2 after skirmish", .showMarkerDelay = READING_SECONDS},
                     WithTextAtOnce(HomeDialogue("TUTORIAL_11_2", Happy2))));
    add(ShowDialogue("dialogue 3 after skirmish", "TUTORIAL_11_3", Happy2));
    add(ClaimBattleReward());
    add(AnimateFreeChests());
    add(ShowDialogue(
        {.name = "dialogue 4 after skirmish", .showMarkerDelay = READING_SECONDS, .onFinish = RemoveDialogue},
        HomeDialogue("TUTORIAL_11_4")));
    add(ShowChangePlayerNamePopup());
    add(ChooseGuild());
    add(ShowTutorialGuildMasterMessage2());
    add(ShowTutorialGuildMasterMessage3());
    add(JoinedTheGuild());
    return _steps;
}

}  // namespace client
