#pragma once
// The way into the laboratory and out of it.
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

namespace Greenvat {

// Plants are called by the texts of LocaleService, which lie in the toy's own bundle.
class ContentInfo final : public Toolkit::ToyInfo {
 protected:
  void OnDidActivateContent() override;
  void OnDidDeactivateContent() override;
};

// What the app's navigator finds in each scene.
class MainSceneController final : public MirelNavigation::SceneController {};

}  // namespace Greenvat
