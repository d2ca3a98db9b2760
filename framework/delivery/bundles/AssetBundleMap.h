#pragma once
// The app's catalogue of asset bundles, and which source delivers each.
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Hash128.h"
#include "framework/delivery/sources/AssetBundleAdaptor.h"

namespace MirelCore {

struct AssetBundleMetadata {
  std::string Name;
  engine::Hash128 Hash;         // of the content
  uint32_t Crc = 0;             // a download must match it
  engine::Hash128 VersionHash;  // under which the bundle cache keeps it
  std::string Path;             // folder on a remote host
  int64_t Size = 0;
  std::set<AssetBundleAdaptorType> AdaptorTypes;
  bool InstallTimeDelivery = false;
  std::string Sha256;  // of the file. What has none isn't fetched: the others tell only of accidents

  static engine::Hash128 GetVersionHash(const engine::Hash128& hash, uint32_t crc);
};

class AssetBundleMap {
 public:
  static constexpr const char* FileName = "AssetBundleMap.json";
  static constexpr int64_t UnknownFileSize = -1;
  using AdaptorTypes = std::set<AssetBundleAdaptorType>;

  // Read once a run from the store's "AssetBundleMap"; empty (and said in the log) when that is missing or
  // damaged.
  static AssetBundleMap& Instance();
  static AssetBundleMap LoadFromResourcesOrDefault();
  static void Reset();  // for tests

  AssetBundleMap() = default;
  AssetBundleMap(AdaptorTypes remoteTypes, std::vector<AssetBundleMetadata> bundles);
  static AssetBundleMap FromJson(const std::string& text);  // throws on text that is no such map
  std::string ToJsonString(bool prettyPrint = false) const;

  const std::vector<AssetBundleMetadata>& Bundles() const { return m_Bundles; }
  const AdaptorTypes& SupportedRemoteAdaptorTypes() const { return m_SupportedRemoteAdaptorTypes; }
  const AssetBundleMetadata* GetAssetBundleMetadata(const std::string& name) const;
  AdaptorTypes GetSupportedAdaptorTypes(const std::string& name) const;
  bool IsRemote(const std::string& name) const;
  int64_t GetFileSize(const std::string& name) const;
  engine::Hash128 GetAssetBundleHash(const std::string& name) const;
  engine::Hash128 GetAssetBundleVersionHash(const std::string& name) const;

  // Stored preferences.
  static bool UseAutoRemoteAdaptorType();
  static void SetUseAutoRemoteAdaptorType(bool use);
  static AssetBundleAdaptorType AutoRemoteAdaptorType();
  static void SetAutoRemoteAdaptorType(AssetBundleAdaptorType type);
  static AssetBundleAdaptorType CustomRemoteAdaptorType();
  void SetCustomRemoteAdaptorType(AssetBundleAdaptorType type) const;
  static AssetBundleAdaptorType CurrentRemoteAdaptorType();

  // None when nothing can deliver the bundle. A download-only adaptor fills the cache and loads nothing.
  std::unique_ptr<IAssetBundleAdaptor> CreateAdaptor(const std::string& name, bool downloadOnly) const;
  std::unique_ptr<IAssetBundleAdaptor> CreateAdaptor(AssetBundleAdaptorType type, const std::string& name,
                                                     bool downloadOnly) const;

 private:
  void Init();
  // None: the device's region decides.
  std::optional<AssetBundleAdaptorType> ChooseAdaptorType(const AssetBundleMetadata& bundle) const;

  std::vector<AssetBundleMetadata> m_Bundles;  // in the file's order
  std::map<std::string, size_t> m_Indexes;
  AdaptorTypes m_SupportedRemoteAdaptorTypes;
};

}  // namespace MirelCore
