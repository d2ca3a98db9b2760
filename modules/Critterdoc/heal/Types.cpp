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

TYPES {
  Types::Add<Heal_Cat>("Critterdoc.Heal_Cat");
  Types::Add<Heal_Dog>("Critterdoc.Heal_Dog");
  Types::Add<Heal_Duva>("Critterdoc.Heal_Duva");
  Types::Add<Heal_Grodilainen>("Critterdoc.Heal_Grodilainen");
  Types::Add<Heal_Kanarie>("Critterdoc.Heal_Kanarie");
  Types::Add<Heal_Kanin>("Critterdoc.Heal_Kanin");
  Types::Add<Heal_Leguan>("Critterdoc.Heal_Leguan");
  Types::Add<Heal_Marsvin>("Critterdoc.Heal_Marsvin");
  Types::Add<Heal_Mus>("Critterdoc.Heal_Mus");
  Types::Add<Heal_Snakey>("Critterdoc.Heal_Snakey");
  Types::Add<Heal_Snigel>("Critterdoc.Heal_Snigel");
  Types::Add<Heal_Spider>("Critterdoc.Heal_Spider");
  Types::Add<Heal_Turtle>("Critterdoc.Heal_Turtle");
  Types::Add<Heal_Undulat>("Critterdoc.Heal_Undulat");
  Types::Add<Heal_Worm>("Critterdoc.Heal_Worm");
}

}  // namespace Critterdoc
