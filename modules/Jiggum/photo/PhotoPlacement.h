/*
 * Splits the work between a controller, which owns the stamp, the pictures and the scene objects,
 * and states, which decide when each is used. The processor activates a state with the shared
 * context, from which it takes the controller; it then calls the public methods and moves on with
 * GoTo(). Setup() must come before any of this, because the processor is empty until then.
 */
#pragma once
// Looks for a piece of a world in a photo of the album, and puts it into the world, as often as a child
// likes.
#include <optional>

#include "engine/animation/Animation.h"
#include "modules/Jiggum/photo/ImagePicker.h"
#include "modules/Jiggum/photo/SearchVisualiser.h"
#include "modules/Jiggum/photo/Stamp.h"
#include "toolkit/states/Processor.h"

namespace Jiggum {

class PhotoPlacementController;

struct PhotoPlacementContext : Toolkit::IStateContext {
  PhotoPlacementController* controller = nullptr;
};

class PhotoPlacementState : public Toolkit::State {
 public:
  // Sets the controller and restarts the clock before Begin(), so overrides of Begin() may use
  // both. States are entered repeatedly; their own fields have to be reset in Begin().
  void Activate(Toolkit::IStateContext& context) override {
    controller_ = static_cast<PhotoPlacementContext&>(context).controller;
    time_ = 0;
    Begin();
  }
  void Process(Toolkit::IStateContext& context) override;
  void Deactivate(Toolkit::IStateContext&) override { End(); }
  virtual void OnPlace() {}

 protected:
  virtual void Begin() {}
  virtual void Step() {}
  virtual void End() {}
  PhotoPlacementController* controller_ = nullptr;
  float time_ = 0;  // since it began
};

class PhotoPlacementController : public MasterBehaviour, public ImagePickingHandler {
 public:
  ~PhotoPlacementController() override;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void Show(const engine::Ref<engine::Texture>& photo);  // none: the album
  void Hide();
  // Passed to the current state, whose default is to ignore it.
  void OnPlace() { processor_->GetCurrentState<PhotoPlacementState>()->OnPlace(); }
  void OnClose();
  void OnOpenAlbum();
  void OnCloseButton();  // of the picture that held nothing

  // --- ImagePickingHandler
  void OnImageLoaded(const engine::Ref<engine::Texture>& image) override;
  // Without a photo there is nothing to place, so cancelling leads back to the camera.
  void OnImageLoadCancelled() override { LeaveForCamera(); }

  // --- For its states
  template <class State>
  void GoTo() {
    processor_->RequestStateSwitch<State>(context_);
  }
  void SelectPhoto();
  void StartSearch();
  SearchVisualiser::State SearchState() const { return LoadingVisualiser->CurrentState(); }
  bool HasFound() const { return stamp_ != nullptr; }
  void CreatePlacementPicture();
  void ShowStampEffect();
  bool IsStampEffectPlaying() const { return m_StampEffect->IsPlaying(); }
  void ShowPlacement(float appeared);
  void KeepToGrid();
  // Returns true once the stamp is finished; the caller advances first by count between calls.
  bool PlaceSome(size_t first, size_t count);
  void LeaveForCamera();

 private:
  void Forget();
  engine::Vector2 Middle() const;

  engine::Color m_FrameColor;
  engine::Ref<NativeImagePicker> m_Picker;
  engine::Ref<SearchVisualiser> LoadingVisualiser;
  engine::Ref<engine::SceneObject> m_PlaceButton, m_PlacementFrame;
  engine::Ref<engine::SpriteRenderer> m_Placement;
  engine::Ref<engine::Animation> m_StampEffect, m_PhotoToStampEffect;
  engine::Curve AppearAnimationCurve;

  engine::Ref<engine::Texture> photoToPlace_, image_;
  std::unique_ptr<Stamp> stamp_;
  // Declared before processor_, so they are destroyed after it: it holds bare pointers to them.
  std::vector<std::unique_ptr<PhotoPlacementState>> states_;
  PhotoPlacementContext context_;
  std::optional<Toolkit::Processor> processor_;
};

}  // namespace Jiggum
