#pragma once
// The back key: from a module to the menu; out of the app from the menu of a module that is an app of its
// own.
#include "framework/base/objects/Singleton.h"

namespace VornaletApp {

class BackButtonController : public MirelCore::Singleton<BackButtonController> {
 public:
  static constexpr const char* kObjectName = "BackButtonController";
  void Fields(engine::FieldVisitor& f) override;
  bool ShouldEnable() const { return m_ShouldEnable; }
  void SetShouldEnable(bool enable);
  // For a module that uses the key itself, while it is shown.
  static void LeaveKeyToModule(bool leave);
  void MoveAppToBackground();
  void OnFrame() override;

 private:
  bool m_ShouldEnable = false;
  int64_t m_EnabledInFrame = -1;
};

}  // namespace VornaletApp
