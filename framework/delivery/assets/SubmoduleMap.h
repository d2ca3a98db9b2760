#pragma once
// The play modules by the class of their configuration asset: name and folder.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"

namespace MirelCore {

struct SubmoduleMapElement {
  std::string SubmoduleName;  // also the identifier of its download
  std::string SubmodulePath;  // "Content/Hushwick"
  std::string SubmoduleType;  // "Hushwick.ContentInfo"
  void Fields(engine::FieldVisitor& f) {
    f("SubmoduleName", SubmoduleName), f("SubmodulePath", SubmodulePath), f("SubmoduleType", SubmoduleType);
  }
};

class SubmoduleMap : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Elements", m_Elements); }
  const std::vector<SubmoduleMapElement>& Elements() const { return m_Elements; }
  void SetElements(std::vector<SubmoduleMapElement> elements) { m_Elements = std::move(elements); }

  static engine::Ref<SubmoduleMap> Instance();  // throws std::logic_error when the store has none
  static bool Contains(const engine::Type& type);
  static std::string GetSubmoduleName(const engine::Type& type);  // empty when the type isn't in the map
  static std::string GetSubmodulePath(const engine::Type& type);
  // The first module whose path starts with this one.
  static const engine::Type* GetSubmoduleType(const std::string& path);
  static std::vector<const engine::Type*> SubmoduleTypes();

 private:
  static const SubmoduleMapElement& Find(const engine::Type& type);
  std::vector<SubmoduleMapElement> m_Elements;
};

// The base of every module's configuration asset.
class SubmoduleInfo : public engine::Asset {
 public:
  std::string SubmoduleName() const { return SubmoduleMap::GetSubmoduleName(GetType()); }
  std::string SubmodulePath() const { return SubmoduleMap::GetSubmodulePath(GetType()); }
};

}  // namespace MirelCore
