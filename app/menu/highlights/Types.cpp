/*
 * Registers the components of the menu's highlights, the name and the haunted house's three, with
 * the engine.
 */
#include "app/menu/highlights/CreakhallHighlight.h"
#include "app/menu/highlights/Wordmark.h"
#include "engine/core/Type.h"

using engine::Types;

namespace Menu::MenuHighlights {

TYPES { Types::Add<Wordmark, Creakhall::Eyes, Creakhall::HangingLight, Creakhall::LogoAnimator>(); }

}  // namespace Menu::MenuHighlights
