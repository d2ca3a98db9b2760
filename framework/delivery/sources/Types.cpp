#include "engine/core/Type.h"
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"
#include "framework/delivery/sources/DownloadRegionOperation.h"
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"

using engine::Types;

namespace MirelCore {

TYPES {
  Types::Add<DownloadRegion::IpApiPrefs_Generated>();
  Types::Add<CloudContentDeliveryOptions>("MirelCore.AssetBundles.CloudContentDeliveryOptions");
  Types::Add<HostedAssetBundlePrefs_Generated>("MirelCore.AssetBundles.HostedAssetBundlePrefs_Generated");
}

}  // namespace MirelCore
