/*
 * Runs the bug report form from opening to sending. Enabling the form's node collects the logs and
 * starts a routine that asks the `BugReporter` for a screenshot while the content is still hidden,
 * then shows the content. Sending checks the name and title, builds the description and hands the
 * report to the same `BugReporter`; success closes the form if that opening is still the current
 * one. `Initialize` must come before the first opening, since the server's address and the
 * screenshot's orientation come from the data provider.
 */
#include "framework/services/reports/BugReporterScreen.h"

#include "engine/canvas/EventSystem.h"
#include "engine/core/Engine.h"
#include "engine/render/PictureFile.h"
#include "framework/core/Bind.h"
#include "framework/core/GameVersion.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {
namespace {

constexpr const char* NAME_KEY = "VORLITH_bug_reporter_name";
/// The width of the screenshot in the form or, if the game is in landscape format, its height.
constexpr float SCREENSHOT_SIZE = 200;

void Log(const std::string& text) {
    Services::Log()->Info("[BUG_REPORTER] " + text);
}

}  // namespace

void BugReporterScreen::Describe(engine::Descriptor<BugReporterScreen>& d) {
    d.RequiredFields<&BugReporterScreen::_openButton, &BugReporterScreen::_content, &BugReporterScreen::_name,
                     &BugReporterScreen::_title, &BugReporterScreen::_description,
                     &BugReporterScreen::_screenshot, &BugReporterScreen::_sendingSwitch,
                     &BugReporterScreen::_nameRequiredSwitch, &BugReporterScreen::_titleRequiredSwitch>();
    // A scene may leave these out, so the code checks each of them for null before it uses it.
    d.Fields<&BugReporterScreen::_parentTask, &BugReporterScreen::_priorityDropdown,
             &BugReporterScreen::_componentDropdown>();
    d.Methods<&BugReporterScreen::Open, &BugReporterScreen::OnClickSend, &BugReporterScreen::OnClickCancel,
              &BugReporterScreen::HideMissingEntryMessages>();
}

void BugReporterScreen::Initialize(const IBugReporterDataProvider& dataProvider) {
    _dataProvider = &dataProvider;
    // Without initialized services there are no developer tools to ask, so the first check must
    // stay in front.
    SetEnabled(Services::Initialized() && Services::Core()->DevTools().Enabled());
    _openButton->SetActive(IsEnabled());
}

void BugReporterScreen::OnClickSend() {
    HideMissingEntryMessages();
    const std::string& name = _name->Text();
    if (name.empty()) {
        Log("NAME REQUIRED");
        return _nameRequiredSwitch->SetActive(true);
    }
    // The name is kept even if the title turns out to be missing, so it survives if the form is
    // cancelled after that.
    Services::Core()->Preferences().SetText(NAME_KEY, name);
    if (_title->Text().empty()) {
        Log("TITLE REQUIRED");
        return _titleRequiredSwitch->SetActive(true);
    }
    _sendingSwitch->SetActive(true);
    // The number is copied now, so that `OnSent` can compare it with the number at the time of the
    // answer.
    const auto onSent = [this, opening = _opening] { OnSent(opening); };
    _bugReporter->SendBugReport(
        {.logs = _logs, .reporter = name, .title = _title->Text(), .description = GetDescription()},
        Bind(this, onSent));
}

void BugReporterScreen::OnClickCancel() {
    Reset();
    Owner().SetActive(false);
}

void BugReporterScreen::HideMissingEntryMessages() {
    _nameRequiredSwitch->SetActive(false);
    _titleRequiredSwitch->SetActive(false);
}

void BugReporterScreen::Awake() {
    if (!IsEnabled()) Owner().SetActive(false);
}

void BugReporterScreen::OnEnable() {
    ++_opening;
    Services::Core()->AddService<BugReporterScreen>(this);
    // The server's address may have changed since the form was last open.
    _bugReporter.emplace(*Services::Core(), _dataProvider->ServerUrl());
    _logs = _bugReporter->CollectLogs();
    _openButton->SetActive(false);
    // The content stays hidden until the screenshot is done, so that the picture shows the game
    // and not the form.
    _content->SetActive(false);
    Reset();
    _name->SetText(Services::Core()->Preferences().GetText(NAME_KEY));
    StartRoutine(ShowWithScreenshot());
}

void BugReporterScreen::OnDisable() {
    Services::Remove(typeid(BugReporterScreen));
    // Templates can place the button outside the form's node, where it may be destroyed before the form.
    if (_openButton) _openButton->SetActive(true);
}

void BugReporterScreen::LateUpdate() {
    // Close the form only after `Update`, in which the panels check the same key: they ignore it while the
    // form is open.
    if (GetEngine().Get<engine::EventSystem>().WentDown(engine::Key::Escape)) OnClickCancel();
}

void BugReporterScreen::Reset() {
    for (const auto& field : {_title, _description, _parentTask})
        if (field) field->SetText("");
    ShowScreenshot(nullptr);
    _sendingSwitch->SetActive(false);
    HideMissingEntryMessages();
    if (_componentDropdown) {
        _componentDropdown->SetOptions({"Art", "Backend", "BI", "Game design", "Marketing", "Sound",
                                        "Support Social Media", "Client engine"},
                                       7);
    }
    if (_priorityDropdown) _priorityDropdown->SetOptions({"Blocker", "High", "Medium", "Low", "Lowest"}, 2);
}

engine::Routine BugReporterScreen::ShowWithScreenshot() {
    constexpr int CHECKS = 180;
    co_await engine::NextFrame();
    _bugReporter->TakeScreenshot();
    // Waits at most 180 frames, about three seconds at 60 frames per second, so a screenshot that
    // never appears can't keep the form hidden.
    for (int i = 0; i < CHECKS && !_bugReporter->HasScreenshot(); ++i) co_await engine::NextFrame();
    if (_bugReporter->HasScreenshot()) {
        Log("screenshot created");
        const engine::PictureLoading picture = engine::OpenPicture(_bugReporter->GetScreenshotPath());
        co_await picture;
        ShowScreenshot(picture.Get());
    } else {
        Services::Log()->Warning("[BUG_REPORTER] screenshot not created");
    }
    _content->SetActive(true);
}

void BugReporterScreen::ShowScreenshot(const engine::SpritePtr& picture) {
    _screenshot->SetSprite(picture);
    _screenshot->SetEnabled(picture != nullptr);
    if (!picture) return;
    // The index of the side that is scaled to 200: width for portrait, height for landscape. The
    // other side keeps the proportions: a portrait picture of 1000 x 2000 is multiplied by 0.2 and
    // becomes 200 x 400.
    const int side = _dataProvider->GetScreenshotType() == ScreenshotType::Portrait ? 0 : 1;
    _screenshot->Owner().SetSize(picture->size * (SCREENSHOT_SIZE / picture->size[side]));
}

// Writes one `name: value` line for each known fact, then the free text under its own heading.
// Optional fields that are missing, and an empty parent task, leave no line.
std::string BugReporterScreen::GetDescription() const {
    const DeviceInfo& device = Services::Core()->DeviceInfo();
    std::string text;
    const auto add = [&text](std::string_view name, std::string_view value) {
        text.append(name).append(": ").append(value).append("\n");
    };
    add("user name", _name->Text());
    add("version", GameVersion::VersionString());
    add("device", device.Model());
    add("os", DeviceInfo::PlatformName);
    for (const auto& [name, value] : _dataProvider->GetBugData()) add(name, value);
    if (_componentDropdown) add("component", _componentDropdown->ChosenOption());
    if (_priorityDropdown) add("priority", _priorityDropdown->ChosenOption());
    if (_parentTask && !_parentTask->Text().empty()) add("parent task", _parentTask->Text());
    return text.append("description:\n").append(_description->Text()).append("\n");
}

void BugReporterScreen::OnSent(int opening) {
    // Example: a report is sent in opening 1, then the form is cancelled and opened again, which
    // makes `_opening` 2. The late answer brings 1 and is dropped, so the new entries aren't
    // erased.
    if (opening != _opening || !Owner().IsActive()) return;
    Log("Bug report sent.");
    _logs.clear();
    OnClickCancel();
}

}  // namespace framework
