#pragma once
// The one object that all screens for parents stand on. It brings the backdrop, and hears the back key.
#include "framework/parents/screens/views/View.h"

namespace engine {
class Camera;
class Graphic;
}  // namespace engine

namespace MirelStore {

// Covers the app behind full screens.
class BackgroundView : public View {
 public:
  engine::Routine Appear(bool animated) override;
  engine::Routine Disappear(bool animated) override;
  void ShowBackgroundGraphic() { SetGraphicEnabled(true); }
  void HideBackgroundGraphic() { SetGraphicEnabled(false); }

 private:
  void SetGraphicEnabled(bool enabled);
};

class RootViewController : public engine::Component {
 public:
  static engine::Ref<RootViewController> CreateInstance();  // stays for good; none without its template
  void Fields(engine::FieldVisitor& f) override;
  engine::Event<bool> OnApplicationPauseAction;
  engine::Event<> OnBackButtonPressedAction;
  engine::SceneObject& CanvasRoot() const { return m_CanvasRoot ? *m_CanvasRoot : Owner(); }
  engine::Ref<engine::Camera> Camera();  // on while there are screens; may be none

  // Only the first screen of several fades the backdrop in.
  engine::Routine Appear(bool animated, bool showBackground);
  engine::Routine Disappear(bool animated);
  void OnFrame() override;
  void OnPause(bool paused) override { OnApplicationPauseAction(paused); }

 private:
  engine::Ref<engine::SceneObject> m_CanvasRoot;
  engine::Ref<engine::Camera> m_Camera;
};

}  // namespace MirelStore
