#pragma once

namespace engine {

// Lets content name the components of the interface.
void RegisterInterface();

} // namespace engine
