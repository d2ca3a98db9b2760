/*
 * Takes the content of other variants out of a selector and puts it back, reads a variant from a
 * string of define symbols, and dresses an object for the variants in its mask.
 */
#include "modules/Greenvat/spare/AppContentSelector.h"

using namespace engine;

namespace Greenvat {

AppContentSelector::Contents AppContentSelector::NullifyContent(AppContentSelectorEnum variant) {
  Contents taken;
  for (Ref<AppContent>& entry : contents)
    if (entry && entry->contentType != variant) taken.push_back(std::exchange(entry, nullptr));
  return taken;
}

// Fills the empty places in order, so each entry returns to its old place only if no place was
// empty before the taking and the list hasn't changed since.
void AppContentSelector::RestoreContent(const Contents& entries) {
  auto next = entries.begin();
  for (Ref<AppContent>& entry : contents)
    if (!entry && next != entries.end()) entry = *next++;
}

// The longer names hold the short one.
AppContentSelectorEnum AppContentSelector::DefineSymbolsToAppContentType(std::string_view defineSymbols) {
  using enum AppContentSelectorEnum;
  for (AppContentSelectorEnum variant : {VORNA_PLANTS_UPDATE, VORNA_PLANTS_HALLOWEEN, VORNA_PLANTS})
    if (defineSymbols.find(NameOf(variant)) != defineSymbols.npos) return variant;
  // A string that names no variant counts as the one that GetAppContentType gives.
  return VORNA_PLANTS_UPDATE;
}

void AppContentSelectorMeshChanger::OnCreate() {
  const Ref<MeshRenderer> renderer = Get<MeshRenderer>();
  if (!renderer || !AppContentSelector::IsIn(contentWhenEnabled)) return;
  if (mesh) renderer->SetSharedMesh(mesh);
  if (material) renderer->SetSharedMaterial(material);
}

}  // namespace Greenvat
