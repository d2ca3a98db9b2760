/*
 * Registers the menu scene's types with the engine in one block, which needs the full headers of
 * the classes it lists.
 */
#include "app/menu/scene/MenuBanner.h"
#include "app/menu/scene/MenuController.h"
#include "app/menu/scene/MenuDevUI.h"
#include "app/menu/scene/MenuSceneController.h"
#include "app/menu/scene/MenuStoreController.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES {
  Types::Add<BannerAnimation, MenuController, MenuSceneController, MenuDevUI, MenuBanner,
             MenuStoreController>();
}

}  // namespace VornaletBundle
