#include "client/app/OutsideServices.h"

namespace client {

OutsideServices::OutsideServices(engine::Engine& engine, const std::filesystem::path& folder)
    : push(engine, folder) {}

}  // namespace client
