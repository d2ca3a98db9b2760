/*
 * Makes TextMesh known as a type and has .ttf and .otf content read by Font::FromBytes.
 */
#include "engine/content/AssetKinds.h"
#include "engine/core/Type.h"
#include "engine/text/Font.h"
#include "engine/text/TextMesh.h"

namespace engine {

TYPES {
  Types::Add<TextMesh>();
  for (const char* ending : {".ttf", ".otf"}) AssetKinds::Add<&Font::FromBytes>(ending);
}

}  // namespace engine
