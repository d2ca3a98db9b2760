/*
 * Hands the two audio hubs and the three audio controllers of this module to the engine's type
 * list in one call.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/sounds/RestaurantAudioController.h"
#include "modules/Rollmira/sounds/TrayAudioController.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<AudioHubRestaurant, AudioHubFood, FoodAudioController, RestaurantAudioController,
             TrayAudioController>();
}

}  // namespace Rollmira
