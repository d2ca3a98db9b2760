#pragma once
// Tells when the app goes to the background and when it returns.
#include "engine/core/Event.h"
#include "framework/base/objects/Singleton.h"

namespace MirelAppLifecycle {

class AppLifecycleObserver : public MirelCore::Singleton<AppLifecycleObserver> {
 public:
  static constexpr const char* kObjectName = "AppLifecycleObserver";
  engine::Event<> OnWillEnterForeground, OnDidEnterBackground;
  void OnPause(bool paused) override { paused ? OnDidEnterBackground() : OnWillEnterForeground(); }
};

}  // namespace MirelAppLifecycle
