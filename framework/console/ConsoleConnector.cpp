/*
 * Builds the console when the component awakes: first the output that prints to the window, then
 * the console that uses it. The output is kept in a field because it must outlive the console.
 */
#include "framework/console/ConsoleConnector.h"

#include "framework/core/Bind.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {

void ConsoleConnector::Describe(engine::Descriptor<ConsoleConnector>& d) {
    d.RequiredFields<&ConsoleConnector::_consoleBehaviour>();
    d.Fields<&ConsoleConnector::_createdEvent>();
}

void ConsoleConnector::Awake() {
    ServiceLocator& services = *Services::Core();
    ConsoleBehaviour* const window = _consoleBehaviour.Get();
    _consoleOutput.emplace(services.Logger(), window, Bind<&ConsoleBehaviour::AddText>(window));
    _console = std::make_shared<Console>(services.Logger(), *_consoleOutput, &services.FileStorage());
    window->Setup(_console);
    // Raised last, so that listeners get a console whose window is already connected.
    _createdEvent.Raise(_console);
}

}  // namespace framework
