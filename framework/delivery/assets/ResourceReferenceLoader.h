#pragma once
// Turns a reference into its asset, from the resource store or from a bundle.
#include <memory>
#include <string>
#include <typeinfo>

#include "engine/core/Routine.h"
#include "engine/core/Type.h"
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/assets/ResourceReference.h"

namespace MirelCore {

class ResourceReferenceLoaderRequest : public engine::Waitable {
 public:
  bool KeepWaiting() override { return m_KeepWaiting; }
  bool IsDone() const { return !m_KeepWaiting; }
  const std::string& Error() const { return m_Error; }  // empty on success
  template <class T>
  engine::Ref<T> Asset() const {
    return m_Asset.As<T>();
  }

 private:
  friend class ResourceReferenceLoader;
  engine::Ref<engine::Object> m_Asset;
  std::string m_Error;
  bool m_KeepWaiting = false;
};

class ResourceReferenceLoader : public Singleton<ResourceReferenceLoader> {
 public:
  static constexpr const char* kObjectName = "ResourceReferenceLoader";
  using Request = std::shared_ptr<ResourceReferenceLoaderRequest>;

  // Finished when it returns. An asset in a bundle is found only while its bundle is loaded.
  template <class T>
  static Request Load(const IResourceReference* reference) {
    return Start(reference, engine::TypeOf<T>(), false);
  }
  // Loads the asset's bundle if need be, for as long as it takes.
  template <class T>
  static Request LoadAsync(const IResourceReference* reference) {
    return Start(reference, engine::TypeOf<T>(), true);
  }
  // The asset, or none (said in the log).
  template <class T>
  static engine::Ref<T> LoadGuid(const std::string& guid) {
    return Finished(Load<T>(engine::MakeAsset<ResourceReference>(guid).Get()))->template Asset<T>();
  }

 private:
  static Request Start(const IResourceReference* reference, const engine::Type& type, bool async);
  static Request Finished(Request request);  // logs its error
  engine::Routine LoadFromResources(Request request, std::string path, const engine::Type* type, bool async);
  engine::Routine LoadFromBundle(Request request, std::string bundle, std::string path,
                                 const engine::Type* type, bool async);
};

}  // namespace MirelCore
