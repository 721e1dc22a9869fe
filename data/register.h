#pragma once

namespace ZoDirovu {

// Tells the catalogue of the tables, databases and components of this folder. Before any content is
// read.
void RegisterData();

} // namespace ZoDirovu
