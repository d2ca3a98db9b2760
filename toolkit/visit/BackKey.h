#pragma once
// The back key while this is enabled. The last one that was enabled has it; without any it leads home to the
// app's menu.
//
//   BackKey: {onBack: Close on Drawer}
//
//   Get<BackKey>()->onBack.Add(this, &Drawer::Close);
#include "engine/ui/AuthoredEvent.h"
#include "toolkit/registry/MultiBehaviour.h"

namespace Toolkit {

class BackKey : public MultiBehaviour<BackKey> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("onBack", onBack); }
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  engine::AuthoredEvent<> onBack;
};

}  // namespace Toolkit
