/*
 * Makes the classes of this namespace known to the engine's type registry, each under a string of
 * its own. It holds no other logic.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/before/CharacterSelect.h"
#include "modules/Critterdoc/before/DirtSpots.h"
#include "modules/Critterdoc/before/Feeding.h"
#include "modules/Critterdoc/before/Flyers.h"
#include "modules/Critterdoc/before/Game_Controller.h"
#include "modules/Critterdoc/before/Heal_Game.h"
#include "modules/Critterdoc/before/Puppet.h"
#include "modules/Critterdoc/before/Spark.h"
#include "modules/Critterdoc/before/Tools.h"
#include "modules/Critterdoc/before/Turns.h"
#include "modules/Critterdoc/before/VirtualTouch.h"

using engine::Types;

namespace Before {

// The "Before." prefix keeps these apart from classes of the same name in the Critterdoc
// namespace, such as VirtualTouch, Game_Controller and CharacterSelect_Camera. The string is
// separate from the C++ name, so renaming a class leaves it as it was, and whatever looks a type
// up by its string depends on it staying so. Tool and Touchable_Abstract, which serve as bases
// here, have no entry.
TYPES {
  Types::Add<Game_Controller>("Before.Game_Controller");
  Types::Add<VirtualTouch>("Before.VirtualTouch");
  Types::Add<Puppet>("Before.Puppet");
  Types::Add<CharacterSelect_Camera>("Before.CharacterSelect_Camera");
  Types::Add<CharacterSelect_Character>("Before.CharacterSelect_Character");
  Types::Add<CharacterSelect_Scene>("Before.CharacterSelect_Scene");
  Types::Add<DragDropObject>("Before.DragDropObject");
  Types::Add<Bubble>("Before.Bubble");
  Types::Add<LeguanFly>("Before.LeguanFly");
  Types::Add<TurnOver>("Before.TurnOver");
  Types::Add<Knot>("Before.Knot");
  Types::Add<DirtSpots>("Before.DirtSpots");
  Types::Add<Cotton>("Before.Cotton");
  Types::Add<FlaskNew>("Before.FlaskNew");
  Types::Add<Heal_Game>("Before.Heal_Game");
  Types::Add<Tummy>("Before.Tummy");
  Types::Add<Spark>("Before.Spark");
  Types::Add<Food>("Before.Food");
  Types::Add<Feed_Scene>("Before.Feed_Scene");
}

}  // namespace Before
