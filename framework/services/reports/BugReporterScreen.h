#pragma once

#include <optional>
#include <string>

#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "framework/core/ICustomService.h"
#include "framework/services/reports/BugReporter.h"
#include "framework/services/reports/IBugReporterDataProvider.h"
#include "framework/ui/Dropdown.h"

namespace framework {

/// The form that testers use to report bugs. It opens on top of the game and takes a screenshot of it. It can
/// only be opened if the developer tools are enabled, and is a service while it is open.
class BugReporterScreen final : public engine::Component, public ICustomService {
public:
    static void Describe(engine::Descriptor<BugReporterScreen>& d);

    /// Shows the button that opens the form, if the developer tools are enabled. `dataProvider` must outlive
    /// the screen.
    void Initialize(const IBugReporterDataProvider& dataProvider);

    void Open() { Owner().SetActive(true); }
    void OnClickSend();
    void OnClickCancel();
    void HideMissingEntryMessages();

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    void Reset();
    engine::Routine ShowWithScreenshot();
    void ShowScreenshot(const engine::SpritePtr& picture);
    std::string GetDescription() const;
    void OnSent(int opening);

    engine::Ref<engine::Node> _openButton;
    engine::Ref<engine::Node> _content;
    engine::Ref<engine::InputField> _name;
    engine::Ref<engine::InputField> _title;
    engine::Ref<engine::InputField> _description;
    engine::Ref<engine::InputField> _parentTask;
    engine::Ref<engine::Image> _screenshot;
    engine::Ref<Dropdown> _priorityDropdown;
    engine::Ref<Dropdown> _componentDropdown;
    engine::Ref<engine::Node> _sendingSwitch;
    engine::Ref<engine::Node> _nameRequiredSwitch;
    engine::Ref<engine::Node> _titleRequiredSwitch;

    std::optional<BugReporter> _bugReporter;
    const IBugReporterDataProvider* _dataProvider = nullptr;
    std::string _logs;
    /// How many times the form has been opened. A report that is sent late must not close the form if it has
    /// been opened again.
    int _opening = 0;
};

}  // namespace framework
