#pragma once
// Parents may let a toy start over: a preference says so until the fresh start is saved. While the disk refuses
// that, the toy has started over all the same; the file says so only once the fresh start is in its own.
//   static constexpr StartOver kStartOver{"poplift_delete_progress"};
//   if (kStartOver.IsWished()) Clear(), Save();
//   kStartOver.Saved(DataManager::WriteFile(...));
#include "engine/device/Preferences.h"

namespace Toolkit {

struct StartOver {
  const char* preference;
  bool IsWished() const { return engine::Preferences::GetInt(preference) != 0; }
  // Written, or held: then the preferences are saved along with what is held. Written ones are saved at once, or
  // the next start after a crash would erase what was reached since then.
  void Saved(bool isWritten) const {
    if (IsWished()) engine::Preferences::SetInt(preference, 0);
    if (isWritten) engine::Preferences::Save();
  }
};

}  // namespace Toolkit
