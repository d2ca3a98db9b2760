#include "engine/core/Type.h"
#include "engine/ui/Graphic.h"
#include "modules/Facelet/game/MenuScene.h"

using engine::Types;

namespace Facelet {

TYPES { Types::Add<MenuScene>("Facelet.MenuScene"); }

}  // namespace Facelet
