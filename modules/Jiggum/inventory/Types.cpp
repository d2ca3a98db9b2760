/*
 * Registers the inventory panel and its tabs with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/inventory/Inventory.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<Inventory, InventoryTab>(); }

}  // namespace Jiggum
