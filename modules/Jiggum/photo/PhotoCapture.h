#pragma once
// Takes photos of the world. The view keeps to whole cells meanwhile, and what the frame holds is hidden in
// the photo, so that it can be put into another world.
#include <optional>

#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/buttons/TriggerVideoButton.h"
#include "modules/Jiggum/photo/AreaData.h"
#include "toolkit/states/Processor.h"

namespace Jiggum {

class PhotoCaptureController;

enum class ScreenshotLogoPositionSpecifier { TopLeft, TopRight, BottomRight, BottomLeft, Center };

// What its states share. Each is one step on the way from the shutter until the print was put away.
struct PhotoCaptureContext : Toolkit::IStateContext {
  PhotoCaptureController* controller = nullptr;
};

class PhotoCaptureState : public Toolkit::State {
 public:
  void Activate(Toolkit::IStateContext& context) override {
    controller_ = static_cast<PhotoCaptureContext&>(context).controller;
    time_ = 0;
    Begin();
  }
  void Process(Toolkit::IStateContext& context) override;
  void Deactivate(Toolkit::IStateContext&) override { End(); }
  virtual void OnCapture() {}
  virtual void OnPhotoDismissed() {}

 protected:
  virtual void Begin() {}
  virtual void Step() {}
  virtual void End() {}
  PhotoCaptureController* controller_ = nullptr;
  float time_ = 0;  // since it began
};

class PhotoCaptureController : public MasterBehaviour {
 public:
  PhotoCaptureController();
  ~PhotoCaptureController() override;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void Show();
  void Hide();
  bool IsBusy() const;  // until the print was put away
  void OnCapture() { Current().OnCapture(); }

  // --- For its states
  template <class State>
  void GoTo() {
    processor_->RequestStateSwitch<State>(context_);
  }
  static engine::Vector2 Middle();  // of the frame: it holds whole cells
  static Cell Size();
  void KeepToGrid();
  void MoveViewFinder();
  void CapturePicture();
  void ProcessPhoto();  // the logo and the code come into it
  void SavePhoto();
  void PresentPrint(bool presents);
  bool IsPrintMoving() const { return m_PrintAnimation->IsPlaying(); }

 private:
  PhotoCaptureState& Current() const { return *processor_->GetCurrentState<PhotoCaptureState>(); }
  bool IsAnywhere(const TiTouch&);
  AreaData AreaInFrame() const;
  void DrawLogo() const;

  void OnPhotoDismissed();

  engine::Ref<TriggerVideoButton> m_TriggerVideoButton;
  engine::Ref<engine::Texture> m_Logo;
  ScreenshotLogoPositionSpecifier LogoPosition = ScreenshotLogoPositionSpecifier::BottomRight;
  engine::Vector2 m_LogoOffset;  // pixels from that corner; in the middle there is none
  engine::Color m_FrameColor;
  std::vector<engine::Ref<engine::SceneObject>> m_ViewFinder;  // corners: upper left, upper right, lower ones
  engine::Ref<engine::SceneObject> m_Preview, m_Center;
  engine::Ref<engine::SpriteRenderer> m_PreviewImage;
  engine::Ref<engine::Animation> m_PrintAnimation;

  engine::Ref<engine::Texture> photo_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<ButtonGesture> dismiss_;
  std::vector<std::unique_ptr<PhotoCaptureState>> states_;
  PhotoCaptureContext context_;
  std::optional<Toolkit::Processor> processor_;
  float scale_ = 1;
};

}  // namespace Jiggum
