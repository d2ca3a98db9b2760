#pragma once
// Finds the settings of the content-delivery service among those of the store.
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"

namespace MirelBuild {

class CloudContentDeliveryPrefs {
 public:
  static void Init();  // a start-up step after the first scene
  static engine::Ref<MirelCore::CloudContentDeliveryOptions> GetCurrentOptions();
};

}  // namespace MirelBuild
