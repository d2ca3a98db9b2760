/*
 * Loads the tree that describes the area, holds the callbacks that its elements share, and
 * resolves links into it. ParentsAreaCoordinator fills Current when a view has loaded and empties
 * it when the view goes. A link takes two steps: a segment is cut out by its keyword, then
 * compared with the identifiers in the tree.
 */
#include "framework/parents/area/ParentsAreaConfig.h"

#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "framework/parents/area/DataNeeds.h"
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/area/ViewElements.h"
#include "framework/parents/area/toys/ContentModel.h"

using namespace engine;

namespace MirelParentsArea {

void ConfigElement::Fields(FieldVisitor& f) { f("m_ViewElement", m_ViewElement); }
void ConfigElement::OnLoaded() { CheckDataNeeds(*this); }

Ref<ParentsAreaConfig> ParentsAreaConfig::Instance() {
  Ref<ParentsAreaConfig> own = Resources::Load<ParentsAreaConfig>("MirelStore/ParentsAreaConfig");
  return own ? own : Resources::Load<ParentsAreaConfig>("MirelStore/ParentsAreaConfig-Default");
}

IProjectContentModel* ParentsAreaConfig::ContentModel() {
  Ref<ParentsAreaConfig> config = Instance();
  auto provider = config ? config->Get<IProjectContentModelDataProvider>() : nullptr;
  return provider ? &provider->ProjectContentModel() : nullptr;
}

ParentsAreaConfig::Services& ParentsAreaConfig::Current() {
  static Services services;
  return services;
}

std::string ParentsAreaDeepLinkUtil::GetDeepLinkIdentifier(const std::string& deepLinkIdentifiers,
                                                           const std::string& keyword) {
  // The search ignores case, the result keeps it: "module" in "Tab.Settings/Module.Language"
  // starts at 13 and gives "Module.Language". Without a further slash the segment runs to the end.
  size_t start = ToLower(deepLinkIdentifiers).find(ToLower(keyword) + ".");
  if (start == std::string::npos) return {};
  return deepLinkIdentifiers.substr(start, deepLinkIdentifiers.find('/', start) - start);
}

Ref<ConfigElement> ParentsAreaDeepLinkUtil::GetConfigElement(const ConfigElement& parent,
                                                             const std::string& deepLinkIdentifier) {
  // The whole identifier has to match, keyword and case included; the first match wins.
  for (const Ref<DeepLinkDataProvider>& provider :
       parent.GetAllBelow<DeepLinkDataProvider>(Inactive::kInclude))
    if (provider->Identifier() == deepLinkIdentifier) return provider->Get<ConfigElement>();
  return nullptr;
}

}  // namespace MirelParentsArea
