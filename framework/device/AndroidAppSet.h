#pragma once
// The identifier that a device gives to all apps of one maker.
#include <string>

#include "engine/core/Event.h"

namespace MirelAndroidAppSet {

class AndroidAppSet {
 public:
  static void OnInit();  // after the first scene, so that it is at hand when somebody asks
  // Never answers where the device has none.
  static void getAppSetId(engine::Delegate<void(const std::string&)> onSuccess);

 private:
  static inline std::string id_;
};

}  // namespace MirelAndroidAppSet
