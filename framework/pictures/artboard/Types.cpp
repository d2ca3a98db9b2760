#include "engine/core/Type.h"
#include "framework/pictures/artboard/Artboard.h"
#include "framework/pictures/artboard/ArtboardElements.h"

using engine::Types;

TYPES {
  Types::Add<MirelLayout::Artboard>("MirelLayout.Artboard");
  Types::Add<MirelLayout::Align>("MirelLayout.Align");
  Types::Add<MirelLayout::Anchor>("MirelLayout.Anchor");
  Types::Add<MirelLayout::Scale>("MirelLayout.Scale");
  Types::Add<MirelLayout::SizeInPoints>("MirelLayout.SizeInPoints");
}
