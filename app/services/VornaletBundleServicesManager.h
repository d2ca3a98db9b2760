/*
 * Declares the one manager that the start-up scenes share, reached through Instance, and the hooks
 * it adds to the engine's start.
 */
#pragma once
// The bundle's long-lived services.
#include <string>

#include "framework/app/AbstractVornaletAppServicesManager.h"

namespace VornaletBundle {

class VornaletBundleServicesManager : public VornaletApp::AbstractVornaletAppServicesManager {
 public:
  static engine::Ref<VornaletBundleServicesManager> Instance();
  static void AddStartup();  // the hooks that run before the first scene
  // "start" becomes "[VornaletBundle] start". A name passed through twice would carry the prefix
  // twice.
  static std::string DecorateEventName(const std::string& eventName) {
    return "[VornaletBundle] " + eventName;
  }

 protected:
  engine::Routine InitializeServicesAsyncImpl(bool isDataCollectionRestricted) override;
  void InitializeAnalytics() override;

 private:
  void InitializeAttribution();
  void OnPassedFirstParentalLock();
  engine::Listening heard_;
};

}  // namespace VornaletBundle
