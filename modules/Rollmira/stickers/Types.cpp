#include "engine/core/Type.h"
#include "modules/Rollmira/stickers/StickerBox.h"
#include "modules/Rollmira/stickers/StickerManager.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<PlatingFoodAccessory>("Rollmira.PlatingFoodAccessory");
  Types::Add<PlatingFoodAccessoryBox>("Rollmira.PlatingFoodAccessoryBox");
  Types::Add<PlatingFoodAccessoryManager>("Rollmira.PlatingFoodAccessoryManager");
}

}  // namespace Rollmira
