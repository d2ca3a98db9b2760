#pragma once
#include <span>

#include "engine/core/Fields.h"

namespace Rollmira {

enum class TrayPlateType { None, Normal, Temporal, TrashCan };
std::span<const engine::EnumName> EnumNames(TrayPlateType);

}  // namespace Rollmira
