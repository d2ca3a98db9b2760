/*
 * Holds the list of known bundles and decides how each one is delivered. The map is read from JSON
 * in the resource store on first use, and Init then picks the remote adaptor type for automatic
 * mode. CreateAdaptor finds a bundle's metadata, lets ChooseAdaptorType pick among its supported
 * types and builds the matching adaptor. The automatic and custom choices live in the preferences,
 * not in the map, so they outlast Reset() and are shared by all maps.
 */
#include "framework/delivery/bundles/AssetBundleMap.h"

#include <openssl/evp.h>

#include <nlohmann/json.hpp>
#include <optional>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Asset.h"
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"
#include "framework/delivery/sources/DownloadRegionService.h"
#include "framework/delivery/sources/HostedAssetBundleAdaptor.h"
#include "framework/delivery/sources/HostedAssetBundleOrCloudContentDeliveryAdaptor.h"
#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"
#include "framework/delivery/sources/StreamingAssetsAdaptor.h"
#include "framework/delivery/sources/UnavailableAdaptors.h"

using namespace engine;
using Json = nlohmann::ordered_json;
using AdaptorType = MirelCore::AssetBundleAdaptorType;
using MirelCore::DownloadRegion::DownloadRegionOperation;
using MirelCore::DownloadRegion::DownloadRegionService;

namespace MirelCore {

namespace {

constexpr const char* kFile = "AssetBundleMap";
constexpr const char* kUseAuto = "MirelCore.AssetBundles.AssetBundleMap.UseAutoRemoteAdaptorType";
constexpr const char* kAuto = "MirelCore.AssetBundles.AssetBundleMap.AutoRemoteAdaptorType";
constexpr const char* kCustom = "MirelCore.AssetBundles.AssetBundleMap.CustomRemoteAdaptorType";

// Reset() destroys this, so references and metadata pointers taken from it mustn't be kept beyond
// that.
std::optional<AssetBundleMap> instance;

AssetBundleMap::AdaptorTypes ReadTypes(const Json& names) {
  AssetBundleMap::AdaptorTypes types;
  // Names that match no enum value are dropped without an error.
  for (const EnumName& type : NamesOf<AdaptorType>())
    for (const Json& name : names)
      if (name == type.name) types.insert(static_cast<AdaptorType>(type.value));
  return types;
}

// Unknown is left out, so a set that holds only Unknown is written as an empty array.
Json WriteTypes(const AssetBundleMap::AdaptorTypes& types) {
  Json names = Json::array();
  for (AdaptorType type : types)
    if (type != AdaptorType::Unknown) names.push_back(NameOf(type));
  return names;
}

AdaptorType StoredType(const char* key) {
  int stored = Preferences::GetInt(key, 0);
  // The stored number may be out of range, and casting it blindly would give a type without a
  // name. A 9, for example, reads as Unknown.
  return stored >= 0 && stored <= 5 ? static_cast<AdaptorType>(stored) : AdaptorType::Unknown;
}

bool HasBothWebTypes(const AssetBundleMap::AdaptorTypes& types) {
  return types.contains(AdaptorType::CloudContentDelivery) && types.contains(AdaptorType::HostedAssetBundle);
}

AdaptorType Lowest(const AssetBundleMap::AdaptorTypes& types) {
  // The first in the set's own order; Unknown stands for an empty set.
  return types.empty() ? AdaptorType::Unknown : *types.begin();
}

}  // namespace

// MD5 over the hash text, a dot and the checksum, such as "<hash>.7" for a checksum of 7. A change
// in either gives a new version and so a new file in the cache.
Hash128 AssetBundleMetadata::GetVersionHash(const Hash128& hash, uint32_t crc) {
  std::string text = Format("{0}.{1}", hash.ToText(), crc);
  Hash128 digest;
  EVP_Digest(text.data(), text.size(), digest.bytes.data(), nullptr, EVP_md5(), nullptr);
  return digest;
}

AssetBundleMap::AssetBundleMap(AdaptorTypes remoteTypes, std::vector<AssetBundleMetadata> bundles)
    : m_Bundles(std::move(bundles)), m_SupportedRemoteAdaptorTypes(std::move(remoteTypes)) {
  // The index holds positions, not pointers, so it stays right when the map is copied or moved.
  // Names must be unique because lookups go by name alone.
  for (size_t i = 0; i < m_Bundles.size(); ++i)
    if (m_Bundles[i].Name.empty() || !m_Indexes.emplace(m_Bundles[i].Name, i).second)
      throw std::invalid_argument("A bundle's name is missing or occurs twice: \"" + m_Bundles[i].Name +
                                  "\"");
}

// Throws when a key is missing or has the wrong type, except for "sha256", which may be absent and
// is then empty. The values are listed in the order of the struct's fields.
AssetBundleMap AssetBundleMap::FromJson(const std::string& text) {
  Json file = Json::parse(text);
  std::vector<AssetBundleMetadata> bundles;
  for (const Json& b : file.at("assetBundles"))
    bundles.push_back({b.at("name"), Hash128::Parse(b.at("hash").get<std::string>()), b.at("crc"),
                       Hash128::Parse(b.at("versionHash").get<std::string>()), b.at("path"), b.at("size"),
                       ReadTypes(b.at("adaptorTypes")), b.at("installTimeDelivery"), b.value("sha256", "")});
  return AssetBundleMap(ReadTypes(file.at("remoteAdaptorTypes")), std::move(bundles));
}

// Writes the keys that FromJson reads, so the two must change together.
std::string AssetBundleMap::ToJsonString(bool prettyPrint) const {
  Json bundles = Json::array();
  for (const AssetBundleMetadata& b : m_Bundles)
    bundles.push_back({{"name", b.Name},
                       {"hash", b.Hash.ToText()},
                       {"crc", b.Crc},
                       {"versionHash", b.VersionHash.ToText()},
                       {"path", b.Path},
                       {"size", b.Size},
                       {"adaptorTypes", WriteTypes(b.AdaptorTypes)},
                       {"installTimeDelivery", b.InstallTimeDelivery},
                       {"sha256", b.Sha256}});
  // An indent of -1 puts everything on one line.
  return Json{{"remoteAdaptorTypes", WriteTypes(m_SupportedRemoteAdaptorTypes)}, {"assetBundles", bundles}}
      .dump(prettyPrint ? 4 : -1);
}

AssetBundleMap AssetBundleMap::LoadFromResourcesOrDefault() {
  if (Ref<TextAsset> file = Resources::Load<TextAsset>(kFile)) {
    // Covers Init as well: if either step throws, the half-made map is dropped and the empty one
    // is used.
    try {
      AssetBundleMap map = FromJson(file->Text());
      map.Init();
      return map;
    } catch (const std::exception& e) {
      Log::Error(Format("[AssetBundleMap] Could not parse file {0} from resources.", kFile));
    }
  }
  Log::Warning("[AssetBundleMap] Could not load map. Using default empty map.");
  return {};
}

AssetBundleMap& AssetBundleMap::Instance() {
  // Init runs in here while the instance is still unset, so nothing it calls may use Instance(),
  // or the loading would start over.
  if (!instance) instance = LoadFromResourcesOrDefault();
  return *instance;
}
void AssetBundleMap::Reset() { instance.reset(); }

// Once it is the content-delivery service, it stays that.
static void ChooseByRegion(DownloadRegionOperation& region) {
  // A restricted region overrides an earlier choice. Other results only replace Unknown, so a
  // switch made by LeaveFailedHost isn't undone.
  if (region.Result() == DownloadRegionOperation::DownloadRegion::Restricted)
    AssetBundleMap::SetAutoRemoteAdaptorType(AdaptorType::CloudContentDelivery);
  else if (AssetBundleMap::AutoRemoteAdaptorType() == AdaptorType::Unknown)
    AssetBundleMap::SetAutoRemoteAdaptorType(AdaptorType::HostedAssetBundle);
}

void AssetBundleMap::Init() {
  // The region matters only when there are two web types to choose between. Otherwise the first
  // supported type is stored, or Unknown when there is none, replacing the earlier choice.
  if (!HasBothWebTypes(m_SupportedRemoteAdaptorTypes))
    return SetAutoRemoteAdaptorType(Lowest(m_SupportedRemoteAdaptorTypes));
  Ref<DownloadRegionService> service = DownloadRegionService::Instance();
  if (!service) return;  // the app is quitting
  std::shared_ptr<DownloadRegionOperation> region = service->DownloadRegionOperation();
  // A result that is already there is used at once; the handler below serves those that complete
  // later. It is a plain function without a map, so it stays valid when this map is moved or
  // destroyed.
  if (!region->KeepWaiting()) ChooseByRegion(*region);
  service->OnDownloadRegionOperationCompleteAction.Add(&ChooseByRegion);
}

// The pointer leads into this map's own list and is null for an unknown name.
const AssetBundleMetadata* AssetBundleMap::GetAssetBundleMetadata(const std::string& name) const {
  auto found = m_Indexes.find(name);
  return found == m_Indexes.end() ? nullptr : &m_Bundles[found->second];
}

AssetBundleMap::AdaptorTypes AssetBundleMap::GetSupportedAdaptorTypes(const std::string& name) const {
  if (const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name)) return bundle->AdaptorTypes;
  Log::Warning(Format("[AssetBundleMap] No information found for asset bundle {0}.", name));
  return {};
}

// The two web types make a bundle remote whatever its install-time flag says. For the two store
// types the flag decides: delivered with the install, the bundle isn't remote. Unknown bundles
// count as not remote.
bool AssetBundleMap::IsRemote(const std::string& name) const {
  const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name);
  if (!bundle) return false;
  const AdaptorTypes& types = bundle->AdaptorTypes;
  if (types.contains(AdaptorType::CloudContentDelivery) || types.contains(AdaptorType::HostedAssetBundle))
    return true;
  return !bundle->InstallTimeDelivery &&
         (types.contains(AdaptorType::OnDemandResources) || types.contains(AdaptorType::PlayAssetDelivery));
}

int64_t AssetBundleMap::GetFileSize(const std::string& name) const {
  if (const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name)) return bundle->Size;
  Log::Warning("[AssetBundleMap] Asset bundle " + name + " was not found, no size can be returned.");
  // A marker of its own, so callers must test for it before adding up sizes.
  return UnknownFileSize;
}

Hash128 AssetBundleMap::GetAssetBundleHash(const std::string& name) const {
  const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name);
  return bundle ? bundle->Hash : Hash128();
}
// An empty hash for an unknown bundle, which AssetBundleCache takes as not cached.
Hash128 AssetBundleMap::GetAssetBundleVersionHash(const std::string& name) const {
  const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name);
  return bundle ? bundle->VersionHash : Hash128();
}

// Automatic mode is on until a 0 has been stored.
bool AssetBundleMap::UseAutoRemoteAdaptorType() { return Preferences::GetInt(kUseAuto, 1) != 0; }
void AssetBundleMap::SetUseAutoRemoteAdaptorType(bool use) { Preferences::SetInt(kUseAuto, use); }
AdaptorType AssetBundleMap::AutoRemoteAdaptorType() { return StoredType(kAuto); }
// Unlike the custom setter this checks nothing against the supported types. ChooseAdaptorType
// therefore tests the stored type against each bundle.
void AssetBundleMap::SetAutoRemoteAdaptorType(AdaptorType type) {
  Preferences::SetInt(kAuto, static_cast<int>(type));
}
AdaptorType AssetBundleMap::CustomRemoteAdaptorType() { return StoredType(kCustom); }
// An unsupported type is logged and the earlier choice stays. Supported by the map doesn't mean
// supported by each bundle.
void AssetBundleMap::SetCustomRemoteAdaptorType(AdaptorType type) const {
  if (m_SupportedRemoteAdaptorTypes.contains(type))
    Preferences::SetInt(kCustom, static_cast<int>(type));
  else
    Log::Error(Format(
        "[AssetBundleMap] Cannot set custom remote adaptor as {0}, as it is not supported in current build.",
        NameOf(type)));
}
AdaptorType AssetBundleMap::CurrentRemoteAdaptorType() {
  return UseAutoRemoteAdaptorType() ? AutoRemoteAdaptorType() : CustomRemoteAdaptorType();
}

// Goes from the most to the least certain choice, and the first match wins. No value means that
// the hosted service should be tried together with Cloud Content Delivery, which CreateAdaptor
// builds as a combined adaptor.
std::optional<AdaptorType> AssetBundleMap::ChooseAdaptorType(const AssetBundleMetadata& bundle) const {
  const AdaptorTypes& types = bundle.AdaptorTypes;
  auto chosen = [&](AdaptorType type, const std::string& why) {
    Log::Info("[AssetBundleMap] CreateAdaptor-> AssetBundle " + bundle.Name + why);
    return type;
  };
  // With one supported type the preferences have no say, not even a custom choice.
  if (types.size() == 1)
    return chosen(Lowest(types), " - Found single adaptor type " + NameOf(Lowest(types)));
  if (types.contains(AdaptorType::StreamingAssets))
    return chosen(AdaptorType::StreamingAssets, " - Use streaming asset adaptor as it is supported");
  if (bundle.InstallTimeDelivery && types.contains(AdaptorType::PlayAssetDelivery))
    return chosen(AdaptorType::PlayAssetDelivery,
                  " - Use PlayAssetDelivery as it is supported (install-time)");
  AdaptorType current = CurrentRemoteAdaptorType();
  // With both web types in automatic mode, a stored HostedAssetBundle or Unknown gives no value,
  // while CloudContentDelivery is taken directly. In custom mode this is skipped and the chosen
  // type is used below if the bundle supports it.
  if (UseAutoRemoteAdaptorType() && HasBothWebTypes(types)) {
    if (current != AdaptorType::CloudContentDelivery) return std::nullopt;
    return chosen(current, " - Force Cloud Content Delivery");
  }
  if (current != AdaptorType::Unknown && types.contains(current))
    return chosen(current, " - Use current remote adaptor type.");
  // Also reached with an empty set: it gives Unknown, for which CreateAdaptor returns null.
  return chosen(Lowest(types), " - Use any adaptor supported by our asset.");
}

// Handed to the combined adaptor as its callback. A failed host stores Cloud Content Delivery as
// the automatic type, so later calls of ChooseAdaptorType in automatic mode skip the host for
// bundles with both web types. Other adaptors, and those without an error, change nothing.
static void LeaveFailedHost(const IAssetBundleAdaptor& adaptor) {
  if (adaptor.Error().empty() || adaptor.AdaptorType() != AdaptorType::HostedAssetBundle) return;
  Log::Info("[AssetBundleMap] HAB error: " + adaptor.Error() + ", will switch to CCD.");
  AssetBundleMap::SetAutoRemoteAdaptorType(AdaptorType::CloudContentDelivery);
}

// Null when the bundle is unknown or has no usable type, so callers must check the result.
std::unique_ptr<IAssetBundleAdaptor> AssetBundleMap::CreateAdaptor(const std::string& name,
                                                                   bool downloadOnly) const {
  const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name);
  if (!bundle) {
    Log::Error("[AssetBundleMap] Could not find metadata for asset bundle " + name);
    return nullptr;
  }
  if (std::optional<AdaptorType> type = ChooseAdaptorType(*bundle))
    return CreateAdaptor(*type, name, downloadOnly);
  return std::make_unique<LowDiskSpaceAssetBundleAdaptor>(
      std::make_unique<HostedAssetBundleOrCloudContentDeliveryAdaptor>(*bundle, downloadOnly,
                                                                       &LeaveFailedHost));
}

// Builds the given type without asking whether the bundle supports it; that is up to the caller.
// The two web adaptors need the bundle's metadata and give null without it, while the others get
// by with the name.
std::unique_ptr<IAssetBundleAdaptor> AssetBundleMap::CreateAdaptor(AdaptorType type, const std::string& name,
                                                                   bool downloadOnly) const {
  Log::Info(Format("[MirelCore.AssetBundles] Creating an adaptor type [{0}] for asset bundle: {1}",
                   NameOf(type), name));
  const AssetBundleMetadata* bundle = GetAssetBundleMetadata(name);
  std::unique_ptr<IAssetBundleAdaptor> adaptor;
  switch (type) {
    case AdaptorType::Unknown:
      break;
    case AdaptorType::StreamingAssets:
      // Returned directly, without the wrapper for low disk space that the other adaptors get
      // below.
      return std::make_unique<StreamingAssetsAdaptor>(
          name, StreamingAssetsAdaptorOptions{Application::Where().packaged}, downloadOnly);
    case AdaptorType::OnDemandResources:
      adaptor = std::make_unique<OnDemandResourcesAdaptor>(name, downloadOnly);
      break;
    case AdaptorType::HostedAssetBundle:
      if (bundle) adaptor = std::make_unique<HostedAssetBundleAdaptor>(*bundle, downloadOnly);
      break;
    case AdaptorType::CloudContentDelivery:
      if (bundle) adaptor = std::make_unique<CloudContentDeliveryAdaptor>(*bundle, downloadOnly);
      break;
    case AdaptorType::PlayAssetDelivery:
      adaptor = std::make_unique<PlayAssetDeliveryAdaptor>(name, downloadOnly);
      break;
  }
  // Null stays null here, so that the wrapper never holds an empty adaptor.
  return adaptor ? std::make_unique<LowDiskSpaceAssetBundleAdaptor>(std::move(adaptor)) : nullptr;
}

}  // namespace MirelCore
