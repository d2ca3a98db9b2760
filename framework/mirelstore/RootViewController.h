#pragma once
// The one object that all screens for parents stand on. It brings the backdrop, and hears the back key.
#include "framework/mirelstore/View.h"

namespace engine {
class Graphic;
}

namespace MirelStore {

// Covers the app behind full screens.
class BackgroundView : public View {
 public:
  engine::Routine Appear(bool animated) override;
  engine::Routine Disappear(bool animated) override;
  void ShowBackgroundGraphic(bool show);
};

class RootViewController : public engine::Component {
 public:
  static engine::Ref<RootViewController> CreateInstance();  // stays for good
  void Fields(engine::FieldVisitor& f) override;
  engine::Action OnBackButtonPressedAction;
  engine::SceneObject& CanvasRoot() const { return m_CanvasRoot ? *m_CanvasRoot : Owner(); }
  // Only the first screen of several fades the backdrop in.
  engine::Routine Appear(bool animated, bool showBackground);
  engine::Routine Disappear(bool animated);
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> m_CanvasRoot;
};

}  // namespace MirelStore
