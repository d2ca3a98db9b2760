#pragma once
// Parents may let a toy start over: a preference says so until the fresh start is saved.
//   static constexpr StartOver kStartOver{"poplift_delete_progress"};
//   if (kStartOver.IsWished()) Clear(), Save();
//   if (DataManager::WriteFile(...)) kStartOver.Saved();
#include "engine/device/Preferences.h"

namespace Toolkit {

struct StartOver {
  const char* preference;
  bool IsWished() const { return engine::Preferences::GetInt(preference) != 0; }
  // At once, or the next start after a crash would erase what was reached since then.
  void Saved() const {
    if (!IsWished()) return;
    engine::Preferences::SetInt(preference, 0);
    engine::Preferences::Save();
  }
};

}  // namespace Toolkit
