#include "app/menu/highlights/CreakhallHighlight.h"
#include "app/menu/highlights/Wordmark.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  using namespace Menu::MenuHighlights;
  Types::Add<Wordmark>("Menu.MenuHighlights.Wordmark");
  Types::Add<Creakhall::Eyes>("Menu.MenuHighlights.Creakhall.Eyes");
  Types::Add<Creakhall::HangingLight>("Menu.MenuHighlights.Creakhall.HangingLight");
  Types::Add<Creakhall::LogoAnimator>("Menu.MenuHighlights.Creakhall.LogoAnimator");
}
