#pragma once

#include <optional>

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

/// The small nodes that steer the client.
namespace game::model {

class DivisionPromotionSetup;

/// Why a request was refused. Empty when it wasn't.
class Error : public framework::Primitive<framework::Text> {};
/// The request that an update answers.
class ReqId : public framework::Primitive<std::int32_t> {};

class Login : public framework::NodeOf<Login> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> token;
};

/// The answer to a developer's command.
class Console : public framework::NodeOf<Console> {
public:
    static void Describe(framework::NodeTable& table);

    void ClearResponse() { response = ""; }

    framework::Text response;
    bool success = false;
};

/// The server's time in unix seconds. It runs on by itself, whatever the device's calendar says.
class ServerTimestamp : public framework::Primitive<std::int64_t> {
public:
    /// The device's own time as long as the server hasn't told its.
    std::int64_t GetCurrentTimestamp() const;
    static std::int64_t GetLocalTimestamp();

    void Clear() override;

protected:
    void OnUpdate() override;

private:
    /// What a steady clock said when the value came.
    std::optional<double> _updateSeconds;
};

/// The server's constants.
class Setup : public framework::NodeOf<Setup> {
public:
    static void Describe(framework::NodeTable& table);

    /// 1 for lines that the server doesn't list.
    std::int32_t GetLinePoints(std::int32_t lineIndex) const;

    framework::Leaf<std::int32_t> guildCreateCostGems;
    framework::Leaf<std::int32_t> guildMembersCount;
    std::shared_ptr<framework::Array<std::int32_t>> linePoints;
    framework::Leaf<float> skirmishBon;
    framework::Leaf<framework::Text> assetsUrl;
    /// Energy renews up to here.
    framework::Leaf<std::int32_t> energyLimit;
    framework::Leaf<std::int32_t> energyRenewIntervalSeconds;
    framework::Leaf<std::int32_t> energyRenewIntervalPassSeconds;
    framework::Leaf<framework::Text> avatarUrl;
    framework::Leaf<std::int32_t> skirmishEnergy;
    std::shared_ptr<DivisionPromotionSetup> divisionPromotionSetup;
    framework::Leaf<std::int32_t> ratePopupEnergy;
};

/// The server's switches for the client.
class StaticGameSettings : public framework::NodeOf<StaticGameSettings> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text shareLink;
    framework::Text shareTitle;
    bool friendsTabEnabled = false;
    bool cosmeticsLogging = false;
    bool showSeasonRankingRewards = false;
    /// When above 0, battles hide their timer so many seconds before the end.
    std::int32_t battleEndSecondsMargin = 0;
    bool rateUsPopupEnabled = false;
    std::int32_t rateUsRequiredLevel = 0;
    std::int32_t rateUsCancelMinutes = 0;
    std::int32_t rateUsMaxRepeats = 0;
    bool showOfferPopupDuringSkirmish = false;
    bool logoutButtonEnabled = false;
    framework::Leaf<std::int32_t> guestButtonState;
    /// The chat notification follows the tab that the player opened.
    bool chatPreviewOpenedTab = false;

    void Clear() override;
    /// The server has told nothing since.
    bool isCleared = false;

protected:
    void OnUpdate() override { isCleared = false; }
};

/// This build is too old to play on.
class VersionRequired : public framework::Primitive<framework::Text> {};
class VersionLatest : public framework::Primitive<framework::Text> {};

/// Seconds until the running maintenance ends.
class MaintenanceOn : public framework::Primitive<std::int64_t> {
public:
    /// On the device's clock.
    std::int64_t EndTimestamp() const { return _updateTimestamp + Value(); }

    void Clear() override;

    /// The server didn't announce this: it can't be reached. To be set after the value, for what the server
    /// tells resets it.
    bool isServerDown = false;

protected:
    void OnUpdate() override;

private:
    std::int64_t _updateTimestamp = 0;
};
/// When an announced maintenance begins, in server time.
class MaintenanceUpcoming : public framework::Primitive<std::int64_t> {};

/// The age of the server's list of graphics.
class AssetsTimestamp : public framework::Primitive<std::int64_t> {};
/// Travels as [id, quality, name, short name].
class GraphicFile : public framework::NodeOf<GraphicFile> {
public:
    static void Describe(framework::NodeTable& table);

    std::uint64_t id = 0;
    std::int32_t quality = 0;
    framework::Text name;
    framework::Text shortName;
};
class GraphicFiles : public framework::Array<GraphicFile> {};

/// A text by language.
class StaticStringTranslation : public framework::Map<std::string, framework::Text> {};
/// The server's texts by tag.
class StaticClientStrings : public framework::Map<std::string, StaticStringTranslation> {
public:
    framework::Text Get(std::string_view language, std::string_view tag) const;
};

/// The version of the static data, and whether the client has it.
class StaticDataTimestamp : public framework::Primitive<framework::Text> {
public:
    void MarkDownloaded() { _downloadedTimestamp = Value(); }
    bool IsUpdateRequired() const;

    void Clear() override;

private:
    framework::Text _downloadedTimestamp;
};

/// 1 tells the client to start afresh.
class ForceInit : public framework::Primitive<std::int32_t> {};

class TutorialSave : public framework::NodeOf<TutorialSave> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int32_t> returnToStep;
    framework::Leaf<std::int32_t> tutorialVersion;
};

/// What became of the links that were sent last.
class DeepLinkStatus : public framework::Primitive<framework::Text> {
public:
    bool IsCorrect() const { return Value() == "ok"; }
    bool IsUsed() const { return Value() == "used"; }
    bool IsBeforeActivation() const { return Value() == "before_activation"; }
    bool IsExpired() const { return Value() == "expired"; }
};
/// The energy that they brought.
class DeepLinkEnergy : public framework::Primitive<std::int64_t> {};

}  // namespace game::model
