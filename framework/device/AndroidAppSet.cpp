#include "framework/device/AndroidAppSet.h"

#include "engine/core/Log.h"
#include "engine/device/Device.h"

using namespace engine;

namespace MirelAndroidAppSet {

void AndroidAppSet::getAppSetId(Delegate<void(const std::string&)> onSuccess) {
  if (!onSuccess) return;
  if (id_.empty()) id_ = Device::Facts().identifier;
  if (!id_.empty()) onSuccess(id_);
}

void AndroidAppSet::OnInit() {
  // The log doesn't say which: it tells devices apart.
  getAppSetId([](const std::string&) {
    Log::Info("[MirelAndroidAppSet] [RuntimeInitializeOnLoadMethod] Sucessfully fetched app set id");
  });
}

}  // namespace MirelAndroidAppSet
