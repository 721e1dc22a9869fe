#pragma once

namespace Kelvane {

// Tells the catalogue which of its files hold things of this folder. Before any content is read.
void RegisterFoundation();

} // namespace Kelvane
