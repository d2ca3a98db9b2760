/*
 * Lists the kinds of plate that searches filter by mask.
 */
#pragma once

namespace Rollmira {

enum class TrayPlateType { None, Normal, Temporal, TrashCan };

}  // namespace Rollmira
