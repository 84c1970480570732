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

/// The form in which testers report bugs. It opens over everything else, with a picture of what was there,
/// and exists only for those who have developer tools. It is a service while it is open.
class BugReporterScreen final : public engine::Component, public ICustomService {
public:
    static void Describe(engine::Descriptor<BugReporterScreen>& d);

    /// Lets the form be opened, if there are developer tools. The provider has to live as long as the screen.
    void Initialize(const IBugReporterDataProvider& dataProvider);

    void Open() { Owner().SetActive(true); }
    void OnClickSend();
    void OnClickCancel();
    /// Takes back what the form says of missing answers.
    void HideProblems();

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
    /// Counts how often the form was opened: a report that arrives late must not close the next one.
    int _opening = 0;
};

}  // namespace framework
