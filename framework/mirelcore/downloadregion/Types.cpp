/*
 * Registers the generated IpApi preferences under their full dotted name.
 */
#include "engine/core/Type.h"
#include "framework/mirelcore/downloadregion/DownloadRegionOperation.h"

using engine::Types;

TYPES {
  Types::Add<MirelCore::DownloadRegion::IpApiPrefs_Generated>(
      "MirelCore.DownloadRegion.IpApiPrefs_Generated");
}
