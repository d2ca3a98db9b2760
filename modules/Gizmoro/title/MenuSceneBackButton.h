#pragma once
// The way home. For a moment after the menu has opened, and after each tap, it does nothing.
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/app/buttons/UIButton.h"

namespace Gizmoro {

class GridManager;

class MenuSceneBackButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(EnableBack(), "EnableBack"); }
  void OnClick();

 private:
  void SetCanClickBack(bool can);
  engine::Routine EnableBack();
  engine::Ref<GridManager> gridManager;
  engine::Ref<VornaletApp::UIButton> uiButton;
  bool canClickBack_ = false;
};

}  // namespace Gizmoro
