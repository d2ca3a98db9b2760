/*
 * Adds the artboard's components to the engine's types in one block; a new component joins the
 * list here.
 */
#include "engine/core/Type.h"
#include "framework/pictures/artboard/Artboard.h"
#include "framework/pictures/artboard/ArtboardElements.h"
#include "framework/pictures/artboard/Overlay.h"

using engine::Types;

namespace MirelLayout {

TYPES { Types::Add<Artboard, Align, Anchor, Scale, SizeInPoints, Overlay, OverlayElement>(); }

}  // namespace MirelLayout
