#pragma once
// One shared handle a bundle: loaded once, counted, unloaded when nobody holds it any more.
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/Event.h"
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/sources/AssetBundleAdaptor.h"

namespace MirelCore {

// Where all routines of bundles and their adaptors run.
class AssetBundleLoader : public Singleton<AssetBundleLoader> {
 public:
  static constexpr const char* kObjectName = "AssetBundleLoader";
};

// What a reference is for: to use the bundle, or only to bring it onto the device.
enum class BundleUse { Load, Download };

// Use: FindOrCreateReference, Retain, wait until it is done, read Error() or AssetBundle(), Release.
class AssetBundleReference : public engine::Waitable,
                             public std::enable_shared_from_this<AssetBundleReference> {
 public:
  using Pointer = std::shared_ptr<AssetBundleReference>;
  using AdaptorFactory = engine::Delegate<std::unique_ptr<IAssetBundleAdaptor>(const std::string&)>;

  // A found reference stays alive at least until the next frame. An empty name throws.
  static Pointer FindReference(const std::string& assetBundleName, BundleUse use = BundleUse::Load);
  static Pointer FindOrCreateReference(const std::string& assetBundleName, BundleUse use = BundleUse::Load);
  static inline AdaptorFactory CreateAdaptor;  // set: makes the adaptors instead of the asset-bundle map

  void Retain() { ++m_ReferenceCount; }
  void Release();
  void Autorelease();  // once, in the next frame

  bool KeepWaiting() override { return m_KeepWaiting; }
  bool IsDone() const { return !m_KeepWaiting; }
  const std::shared_ptr<engine::Bundle>& AssetBundle() const { return m_AssetBundle; }
  const std::string& AssetBundleName() const { return m_AssetBundleName; }
  const std::string& Error() const { return m_Error; }
  AssetBundleAdaptorType ErrorAdaptorType() const { return m_ErrorAdaptorType; }
  float Progress() const { return m_Progress; }
  int ReferenceCount() const { return m_ReferenceCount; }  // -1 once it is disposed

 private:
  using Key = std::pair<BundleUse, std::string>;
  explicit AssetBundleReference(Key key) : m_Key(std::move(key)), m_AssetBundleName(m_Key.second) {}
  void Start();
  void Dispose();
  static engine::Routine Load(Pointer self);
  static engine::Routine ReleaseNextFrame(Pointer self);

  // Kept to the very end: what is still open then needs the engine to close.
  static inline std::map<Key, Pointer>& references_ = *new std::map<Key, Pointer>;
  Key m_Key;
  std::unique_ptr<IAssetBundleAdaptor> m_Adaptor;
  std::shared_ptr<engine::Bundle> m_AssetBundle;
  std::string m_AssetBundleName, m_Error;
  AssetBundleAdaptorType m_ErrorAdaptorType = AssetBundleAdaptorType::Unknown;
  bool m_KeepWaiting = false;
  float m_Progress = 0;
  int m_ReferenceCount = 0;
};

// Holds a bundle from the moment it is asked for until it is destroyed.
class AssetBundleLoaderRequest : public engine::Waitable {
 public:
  explicit AssetBundleLoaderRequest(const std::string& assetBundleName);
  ~AssetBundleLoaderRequest() override;
  AssetBundleLoaderRequest(const AssetBundleLoaderRequest&) = delete;

  bool KeepWaiting() override { return m_Reference->KeepWaiting(); }
  bool IsDone() const { return m_Reference->IsDone(); }
  float Progress() const { return m_Reference->Progress(); }
  const std::shared_ptr<engine::Bundle>& AssetBundle() const { return m_Reference->AssetBundle(); }
  const std::string& Error() const { return m_Reference->Error(); }

 private:
  AssetBundleReference::Pointer m_Reference;
};

}  // namespace MirelCore
