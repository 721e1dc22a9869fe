#pragma once

namespace engine {

// What is freed goes back to the system. By itself the C library keeps hundreds of megabytes after
// pictures and sounds have been made. To be called first of all.
void KeepNoFreedMemory();

} // namespace engine
