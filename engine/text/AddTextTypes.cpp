/*
 * Registers TextMesh under its type name and one loader, Font::FromBytes, for both font file
 * endings.
 */
#include "engine/text/AddTextTypes.h"

#include "engine/content/AssetKinds.h"
#include "engine/text/Font.h"
#include "engine/text/TextMesh.h"

namespace engine {

void AddTextTypes() {
  Types::Add<TextMesh>("TextMesh");
  for (const char* ending : {".ttf", ".otf"}) AssetKinds::Add<&Font::FromBytes>(ending);
}

}  // namespace engine
