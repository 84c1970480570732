/*
 * Both choices close the panel, one after opening the store page. Neither sets the next reminder,
 * which UpdateChecker does when the panel opens.
 */
#include "client/start/UpdateAvailablePanel.h"

#include "client/start/StorePage.h"

namespace client {

void UpdateAvailablePanel::Describe(engine::Descriptor<UpdateAvailablePanel>& d) {
    d.Base<GamePanel>();
    d.Methods<&UpdateAvailablePanel::OpenStore, &UpdateAvailablePanel::OnRemindMeLater>();
}

void UpdateAvailablePanel::OpenStore() {
    OpenStorePage();
    Close();
}

void UpdateAvailablePanel::OnRemindMeLater() {
    Close();
}

}  // namespace client
