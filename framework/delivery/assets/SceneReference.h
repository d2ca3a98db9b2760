#pragma once
// Names a scene by its guid; where it lies is looked up in the scene map.
#include <string>

#include "engine/core/Fields.h"

namespace MirelCore {

struct SceneReference {
  std::string m_Guid;

  SceneReference() = default;
  explicit SceneReference(std::string guid) : m_Guid(std::move(guid)) {}
  void Fields(engine::FieldVisitor& f) { f("m_Guid", m_Guid); }

  const std::string& Guid() const { return m_Guid; }
  bool Empty() const { return m_Guid.empty(); }
  std::string AssetBundleName() const;
  std::string AssetPath() const;
  std::string ScenePath() const;
  auto operator<=>(const SceneReference&) const = default;
};

}  // namespace MirelCore
