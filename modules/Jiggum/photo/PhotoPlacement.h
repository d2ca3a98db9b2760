#pragma once
// Looks for a piece of a world in a photo of the album, and puts it into the world, as often as a child
// likes.
#include <optional>

#include "modules/Jiggum/photo/ImagePicker.h"
#include "modules/Jiggum/photo/Stamp.h"
#include "toolkit/states/Processor.h"

namespace Jiggum {

class PhotoPlacementController;

struct PhotoPlacementContext : Toolkit::IStateContext {
  PhotoPlacementController* controller = nullptr;
};

class PhotoPlacementState : public Toolkit::State {
 public:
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

class PhotoPlacementController : public MasterBehaviour {
 public:
  ~PhotoPlacementController() override;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void Show(const engine::Ref<engine::Texture>& photo);  // none: the album
  void Hide();
  void OnPlace() { processor_->GetCurrentState<PhotoPlacementState>()->OnPlace(); }
  void OnClose();
  void OnOpenAlbum();

  // --- For its states
  template <class State>
  void GoTo() {
    processor_->RequestStateSwitch<State>(context_);
  }
  void SelectPhoto();
  void ShowSearch(bool shows);
  void MoveSearcher(float time, bool seeks);
  bool HasFound() const { return stamp_ != nullptr; }
  void CreatePlacementPicture();
  void ShowPlacement(float appeared);
  void KeepToGrid();
  bool PlaceSome(size_t first, size_t count);
  void LeaveForCamera();

 private:
  void OnPicked(const engine::Ref<engine::Texture>& photo);  // none: nothing was chosen
  void Forget();
  engine::Vector2 Middle() const;

  engine::Color m_FrameColor;
  engine::Ref<ImagePicker> m_Picker;
  engine::Ref<engine::SceneObject> m_Search, m_Searcher, m_NotFound, m_PlaceButton, m_PlacementFrame;
  engine::Ref<engine::SpriteRenderer> m_SearchImage, m_Placement;
  engine::Curve AppearAnimationCurve;

  engine::Ref<engine::Texture> photoToPlace_;
  std::unique_ptr<Stamp> stamp_;
  std::vector<std::unique_ptr<PhotoPlacementState>> states_;
  PhotoPlacementContext context_;
  std::optional<Toolkit::Processor> processor_;
};

}  // namespace Jiggum
