#pragma once
// Names one asset by its guid, never by a path.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace MirelCore {

class IResourceReference {
 public:
  virtual ~IResourceReference() = default;
  virtual std::string Guid() const = 0;
  virtual std::string AssetBundleName() const = 0;  // empty: in no bundle
  virtual std::string AssetPath() const = 0;
  virtual std::string ResourcePath() const = 0;  // empty: not in the resource store
};

class ResourceReference : public engine::Asset, public IResourceReference {
 public:
  ResourceReference() = default;
  explicit ResourceReference(std::string guid) : m_Guid(std::move(guid)) {}
  void Fields(engine::FieldVisitor& f) override { f("m_Guid", m_Guid); }

  std::string Guid() const override { return m_Guid; }
  void SetGuid(const std::string& guid) { m_Guid = guid; }
  std::string AssetBundleName() const override;
  std::string AssetPath() const override;
  std::string ResourcePath() const override;

 private:
  std::string m_Guid;
};

}  // namespace MirelCore
