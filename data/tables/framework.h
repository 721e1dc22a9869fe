#pragma once

#include "data/framework/data_base.h"
#include "data/framework/table_loading.h"

namespace ZoDirovu::Data {

using namespace Kelvane::Data;
using Kelvane::Data::Data; // nearer than the namespace around here

} // namespace ZoDirovu::Data
