#pragma once

#include "framework/services/reports/BugReporterScreen.h"
#include "framework/services/reports/IBugReporterDataProvider.h"

namespace framework {

/// Sets up the bug report form of its scene. A game derives its own initializer, which provides the data for
/// reports.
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
