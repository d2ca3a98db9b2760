/*
 * Adds the fifteen treatments to the engine's types, in one list that names the class of each
 * animal. The code has no logic of its own: the includes bring in the full classes that the list
 * needs as template arguments.
 */
#include "engine/core/Type.h"
#include "modules/Critterdoc/heal/Heal_Cat.h"
#include "modules/Critterdoc/heal/Heal_Dog.h"
#include "modules/Critterdoc/heal/Heal_Duva.h"
#include "modules/Critterdoc/heal/Heal_Grodilainen.h"
#include "modules/Critterdoc/heal/Heal_Kanarie.h"
#include "modules/Critterdoc/heal/Heal_Kanin.h"
#include "modules/Critterdoc/heal/Heal_Leguan.h"
#include "modules/Critterdoc/heal/Heal_Marsvin.h"
#include "modules/Critterdoc/heal/Heal_Mus.h"
#include "modules/Critterdoc/heal/Heal_Snakey.h"
#include "modules/Critterdoc/heal/Heal_Snigel.h"
#include "modules/Critterdoc/heal/Heal_Spider.h"
#include "modules/Critterdoc/heal/Heal_Turtle.h"
#include "modules/Critterdoc/heal/Heal_Undulat.h"
#include "modules/Critterdoc/heal/Heal_Worm.h"

using engine::Types;

namespace Critterdoc {

// A further treatment needs its include above and its place in this list.
TYPES {
  Types::Add<Heal_Cat, Heal_Dog, Heal_Duva, Heal_Grodilainen, Heal_Kanarie, Heal_Kanin, Heal_Leguan,
             Heal_Marsvin, Heal_Mus, Heal_Snakey, Heal_Snigel, Heal_Spider, Heal_Turtle, Heal_Undulat,
             Heal_Worm>();
}

}  // namespace Critterdoc
