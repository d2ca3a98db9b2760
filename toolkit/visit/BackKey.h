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
  // Adds one to the object of a component: BackKey::For(*this, &Drawer::Close).
  template <class T, class B>
  static void For(T& component, void (B::*onBack)()) {
    component.Owner().template GetOrAdd<BackKey>()->onBack.Add(&component, onBack);
  }
  // The key never leads home by itself while the toy is open.
  static void KeepForToy(bool keep);
};

}  // namespace Toolkit
