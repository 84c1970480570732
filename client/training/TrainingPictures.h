#pragma once

namespace client {

/// Two guilds as in the first tutorial, and the trainings with them.
void ShowTrainingCamp();

}  // namespace client
