#include "app/menu/scene/MenuBanner.h"
#include "app/menu/scene/MenuController.h"
#include "app/menu/scene/MenuDevUI.h"
#include "app/menu/scene/MenuSceneController.h"
#include "app/menu/scene/MenuStoreController.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::BannerAnimation>("VornaletBundle.BannerAnimation");
  Types::Add<VornaletBundle::MenuController>("VornaletBundle.MenuController");
  Types::Add<VornaletBundle::MenuSceneController>("VornaletBundle.MenuSceneController");
  Types::Add<VornaletBundle::MenuDevUI>("VornaletBundle.MenuDevUI");
  Types::Add<VornaletBundle::MenuBanner>("VornaletBundle.MenuBanner");
  Types::Add<VornaletBundle::MenuStoreController>("VornaletBundle.MenuStoreController");
}
