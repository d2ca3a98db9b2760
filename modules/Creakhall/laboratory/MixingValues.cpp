/*
 * Replaces the names in a mix result with tuned values. PutInto takes the part, size and fur
 * names, searches one of the four lists for each and writes the pattern, scale or mesh index
 * beside the name. An empty or unknown name leaves the old value alone, and an unknown one also
 * logs a warning.
 */
#include "modules/Creakhall/laboratory/MixingValues.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "modules/Creakhall/laboratory/LabFluids.h"

using namespace engine;

namespace Creakhall {

void MixingValues::Fields(FieldVisitor& f) {
  f("transformInfos", transformInfos), f("scaleInfo", scaleInfo), f("furMeshInfos", furMeshInfos);
  f("furScaleInfos", furScaleInfos);
}

template <class Info>
static const Info* Find(const std::vector<Info>& infos, const std::string& name) {
  if (name.empty()) return nullptr;
  // The first entry wins when a name occurs twice.
  const auto found = std::ranges::find(infos, name, &Info::name);
  if (found != infos.end()) return &*found;
  Log::Warning("No value for potions is called \"" + name + "\".");
  return nullptr;
}

void MixingValues::PutInto(LabMixResult& result) const {
  for (TransformModification& one : result.transformModification.transformModifications) {
    if (const TransformInfo* part = Find(transformInfos, one.name)) one.parts = part->regExp;
    // A size of 1.5 becomes (1.5, 1.5, 1.5).
    if (const ScaleInfo* size = Find(scaleInfo, one.size)) one.scaleModifier = Vector3(1, 1, 1) * size->scale;
  }
  LabMixAttachmentsModification& fur = result.attachmentsModification;
  if (const FurMeshInfo* mesh = Find(furMeshInfos, fur.fur))
    fur.furMeshIndex = static_cast<float>(mesh->meshIndex);
  if (const ScaleInfo* size = Find(furScaleInfos, fur.furSize)) fur.furScale = size->scale;
}

}  // namespace Creakhall
