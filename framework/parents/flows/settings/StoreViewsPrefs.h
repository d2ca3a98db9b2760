#pragma once
// Which template belongs to which class of screen.
#include <map>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/Fields.h"
#include "framework/delivery/assets/ResourceReference.h"

namespace MirelStore {

struct ViewReference {
  std::string m_ResourceGuid, m_AssemblyQualifiedName;  // the class as content names it: "MirelStore.View"
  void Fields(engine::FieldVisitor& f) {
    f("m_ResourceGuid", m_ResourceGuid), f("m_AssemblyQualifiedName", m_AssemblyQualifiedName);
  }
};

class StoreViewsPrefs {
 public:
  void Fields(engine::FieldVisitor& f) { f("m_ViewReferences", m_ViewReferences); }
  template <class V>
  bool HasViewTemplateForType() {
    return !GuidOf(typeid(V)).empty();
  }
  // None when the class has no template that can be loaded; the log says why.
  engine::Ref<MirelCore::ResourceReference> GetViewTemplateForType(const std::type_info& view);

 private:
  using Guids = std::map<std::type_index, std::string>;
  const Guids& ViewResourceGuidDict();
  std::string GuidOf(const std::type_info& view);
  std::vector<ViewReference> m_ViewReferences;
  Guids m_ViewResourceGuidDict;
};

}  // namespace MirelStore
