#include "engine/core/Type.h"
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"
#include "framework/delivery/sources/DownloadRegionOperation.h"
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::CloudContentDeliveryOptions>("MirelCore.AssetBundles.CloudContentDeliveryOptions");
  Types::Add<MirelCore::HostedAssetBundlePrefs_Generated>(
      "MirelCore.AssetBundles.HostedAssetBundlePrefs_Generated");
  Types::Add<MirelCore::DownloadRegion::IpApiPrefs_Generated>(
      "MirelCore.DownloadRegion.IpApiPrefs_Generated");
}
