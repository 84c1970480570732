#pragma once

#include "framework/services/reports/BugReporterScreen.h"
#include "framework/services/reports/IBugReporterDataProvider.h"

namespace framework {

/// Stands in the scene beside the form. A game derives its own, which says what belongs into its reports.
class BugReporterInitializer : public engine::Component, public IBugReporterDataProvider {
public:
    static void Describe(engine::Descriptor<BugReporterInitializer>& d) {
        d.RequiredFields<&BugReporterInitializer::_screen>();
    }

protected:
    void Awake() override { _screen->Initialize(*this); }

private:
    engine::Ref<BugReporterScreen> _screen;
};

}  // namespace framework
