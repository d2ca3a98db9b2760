#pragma once
// Where the app asks for screens for parents. It makes what they need when the first one is asked for.
#include "framework/mirelcore/Singleton.h"
#include "framework/mirelstore/CoordinatorRunner.h"

namespace MirelStore {

class StoreFacade : public MirelCore::Singleton<StoreFacade> {
 public:
  static constexpr const char* kObjectName = "MirelStore";
  void OnCreate() override;
  CoordinatorRunner& Runner() const { return *m_Runner; }
  // Neither works nor shows a screen.
  static bool IsReady() { return !Exists() || !Instance()->Runner().IsBusyOrOpen(); }

 private:
  engine::Ref<CoordinatorRunner> m_Runner;
};

}  // namespace MirelStore
