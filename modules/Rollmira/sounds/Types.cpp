#include "engine/core/Type.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"
#include "modules/Rollmira/sounds/RestaurantAudioController.h"
#include "modules/Rollmira/sounds/TrayAudioController.h"

using engine::Types;

namespace Rollmira {

TYPES {
  Types::Add<AudioHubRestaurant>("Rollmira.AudioHubRestaurant");
  Types::Add<AudioHubFood>("Rollmira.AudioHubFood");
  Types::Add<FoodAudioController>("Rollmira.FoodAudioController");
  Types::Add<RestaurantAudioController>("Rollmira.RestaurantAudioController");
  Types::Add<TrayAudioController>("Rollmira.TrayAudioController");
}

}  // namespace Rollmira
