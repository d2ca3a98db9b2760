/*
 * Adds the sticker, its box and their manager to the engine's list of types.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/stickers/StickerBox.h"
#include "modules/Rollmira/stickers/StickerManager.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<PlatingFoodAccessory, PlatingFoodAccessoryBox, PlatingFoodAccessoryManager>(); }

}  // namespace Rollmira
