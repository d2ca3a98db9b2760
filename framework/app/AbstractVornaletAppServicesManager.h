#pragma once
// Starts the app's long-lived services, once a run. An app derives its own manager and adds what is
// particular to it.
#include "engine/scene/Component.h"

namespace VornaletApp {

class AbstractVornaletAppServicesManager : public engine::Component {
 public:
  bool IsInitialized = false;
  // Set before the services start: then nothing is measured, and no install is attributed.
  bool IsDataCollectionRestricted = false;
  void InitializeServices() { StartRoutine(InitializeServicesAsync()); }
  engine::Routine InitializeServicesAsync();

 protected:
  virtual engine::Routine InitializeServicesAsyncImpl(bool isDataCollectionRestricted);
  virtual void InitializeAnalytics();
};

}  // namespace VornaletApp
