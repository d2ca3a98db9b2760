/*
 * Registers two asset-bundle types by name; the names carry an "AssetBundles" part that the C++
 * namespace lacks.
 */
#include "engine/core/Type.h"
#include "framework/mirelcore/assetbundles/CloudContentDeliveryAdaptor.h"
#include "framework/mirelcore/assetbundles/HostedAssetBundleHostProvider.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::CloudContentDeliveryOptions>("MirelCore.AssetBundles.CloudContentDeliveryOptions");
  Types::Add<MirelCore::HostedAssetBundlePrefs_Generated>(
      "MirelCore.AssetBundles.HostedAssetBundlePrefs_Generated");
}
