#pragma once

#include <optional>

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"

/// Small nodes with general data from the server, such as settings, versions and maintenance.
namespace game::model {

class DivisionPromotionSetup;

/// An error message from the server, usually because it refused a request. May be empty, which means that
/// there is no error.
class Error : public framework::Primitive<framework::Text> {};
/// The id of the request that an update responds to.
class ReqId : public framework::Primitive<std::int32_t> {};

class Login : public framework::NodeOf<Login> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int64_t> id;
    framework::Leaf<framework::Text> token;
};

/// The response to a developer's console command.
class Console : public framework::NodeOf<Console> {
public:
    static void Describe(framework::NodeTable& table);

    void ClearResponse() { response = ""; }

    framework::Text response;
    bool success = false;
};

/// The server's time in Unix seconds. Between updates a steady clock advances it, so changes to the device's
/// date have no effect.
class ServerTimestamp : public framework::Primitive<std::int64_t> {
public:
    /// Returns the device's own time if the server's isn't known.
    std::int64_t GetCurrentTimestamp() const;
    static std::int64_t GetLocalTimestamp();

    void Clear() override;

protected:
    void OnUpdate() override;

private:
    /// The steady clock's time when the value arrived.
    std::optional<double> _updateSeconds;
};

/// The game's constants, as set by the server.
class Setup : public framework::NodeOf<Setup> {
public:
    static void Describe(framework::NodeTable& table);

    /// The points that a line is worth; 1 for lines that the server doesn't list.
    std::int32_t GetLinePoints(std::int32_t lineIndex) const;

    framework::Leaf<std::int32_t> guildCreateCostGems;
    framework::Leaf<std::int32_t> guildMembersCount;
    std::shared_ptr<framework::Array<std::int32_t>> linePoints;
    framework::Leaf<float> skirmishBon;
    framework::Leaf<framework::Text> assetsUrl;
    /// Energy renews up to this amount.
    framework::Leaf<std::int32_t> energyLimit;
    framework::Leaf<std::int32_t> energyRenewIntervalSeconds;
    framework::Leaf<std::int32_t> energyRenewIntervalPassSeconds;
    framework::Leaf<framework::Text> avatarUrl;
    framework::Leaf<std::int32_t> skirmishEnergy;
    std::shared_ptr<DivisionPromotionSetup> divisionPromotionSetup;
    framework::Leaf<std::int32_t> ratePopupEnergy;
};

/// Settings with which the server controls the client.
class StaticGameSettings : public framework::NodeOf<StaticGameSettings> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Text shareLink;
    framework::Text shareTitle;
    bool friendsTabEnabled = false;
    bool cosmeticsLogging = false;
    bool showSeasonRankingRewards = false;
    /// If above 0, battles hide their timer this many seconds before the end.
    std::int32_t battleEndSecondsMargin = 0;
    bool rateUsPopupEnabled = false;
    std::int32_t rateUsRequiredLevel = 0;
    std::int32_t rateUsCancelMinutes = 0;
    std::int32_t rateUsMaxRepeats = 0;
    bool showOfferPopupDuringSkirmish = false;
    bool logoutButtonEnabled = false;
    framework::Leaf<std::int32_t> guestButtonState;
    /// Whether the chat preview shows the chat whose tab the player opened last.
    bool chatPreviewOpenedTab = false;

    void Clear() override;
    /// Whether the settings have been cleared and not been received again since.
    bool isCleared = false;

protected:
    void OnUpdate() override { isCleared = false; }
};

/// The version that the player has to install. Only sent if this build is too old.
class VersionRequired : public framework::Primitive<framework::Text> {};
/// The latest version of the game that players can install.
class VersionLatest : public framework::Primitive<framework::Text> {};

/// Seconds until the current maintenance ends, as of the latest update.
class MaintenanceOn : public framework::Primitive<std::int64_t> {
public:
    /// When the maintenance ends, by the device's clock.
    std::int64_t EndTimestamp() const { return _updateTimestamp + Value(); }

    void Clear() override;

    /// Whether the client has set the maintenance itself, after connecting failed with HTTP status 502. Set
    /// this after the value, because each update resets it.
    bool isServerDown = false;

protected:
    void OnUpdate() override;

private:
    std::int64_t _updateTimestamp = 0;
};
/// When an announced maintenance begins, in server time.
class MaintenanceUpcoming : public framework::Primitive<std::int64_t> {};

/// The version of the server's list of graphics.
class AssetsTimestamp : public framework::Primitive<std::int64_t> {};
/// An entry of the server's list of graphics: a file, sent as [id, quality, name, short name].
class GraphicFile : public framework::NodeOf<GraphicFile> {
public:
    static void Describe(framework::NodeTable& table);

    std::uint64_t id = 0;
    std::int32_t quality = 0;
    framework::Text name;
    framework::Text shortName;
};
class GraphicFiles : public framework::Array<GraphicFile> {};

/// The translations of one text by language.
class StaticStringTranslation : public framework::Map<std::string, framework::Text> {};
/// Translated texts by tag.
class StaticClientStrings : public framework::Map<std::string, StaticStringTranslation> {
public:
    framework::Text Get(std::string_view language, std::string_view tag) const;
};

/// The version of the server's static data, and whether the client has downloaded it.
class StaticDataTimestamp : public framework::Primitive<framework::Text> {
public:
    void MarkDownloaded() { _downloadedTimestamp = Value(); }
    bool IsUpdateRequired() const;

    void Clear() override;

private:
    framework::Text _downloadedTimestamp;
};

/// 1 makes the client restart the game.
class ForceInit : public framework::Primitive<std::int32_t> {};

class TutorialSave : public framework::NodeOf<TutorialSave> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<std::int32_t> returnToStep;
    framework::Leaf<std::int32_t> tutorialVersion;
};

/// The server's verdict on the deep links that were sent last.
class DeepLinkStatus : public framework::Primitive<framework::Text> {
public:
    bool IsCorrect() const { return Value() == "ok"; }
    bool IsUsed() const { return Value() == "used"; }
    bool IsBeforeActivation() const { return Value() == "before_activation"; }
    bool IsExpired() const { return Value() == "expired"; }
};
/// The energy that the player got for the deep links that were sent last.
class DeepLinkEnergy : public framework::Primitive<std::int64_t> {};

}  // namespace game::model
