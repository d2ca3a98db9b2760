/*
 * Tries the filters in order at creation; later matches are switched off too, and without a match
 * the base object stays as it is.
 */
#include "toolkit/spare/DeviceLock.h"

namespace Toolkit {

void DeviceLockFilterSwitchGameObjects::OnCreate() {
  bool found = false;
  for (DeviceLockFilterInfo& info : lockFilters) {
    bool chosen = !found && info.deviceLockFilter->Passed();
    info.transform->SetActive(chosen);
    if (!chosen) continue;
    found = true;
    info.transform->SetName(baseTransform->Name());
    baseTransform->SetName("");
    baseTransform->SetActive(false);
  }
}

}  // namespace Toolkit
