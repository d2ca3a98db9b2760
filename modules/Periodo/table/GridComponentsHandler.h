#pragma once
// The table of all elements. Those that were found look out of their cells; a tap takes one along to the
// laboratory.
#include <optional>

#include "engine/input/Input.h"
#include "modules/Periodo/lab/LabController.h"
#include "modules/Periodo/table/PeriodicTableCamera.h"

namespace Periodo {

class GridComponentsHandler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnBackButton();

 private:
  Vector2 PlaceOf(const BlobDescription& element) const;
  Rect TableBounds() const;
  void ShowSymbols();

  // --- Fingers
  void FollowFingers();
  void Press(Vector2 at);
  void Release();
  const BlobDescription* NearestTo(Vector2 at) const;  // that can be picked, or none
  void PickGridComponent(const BlobDescription& element, bool pickedByPlayer);

  // --- What the element can become next, and by which station
  void ShowEvolutionIcons(const BlobDescription& element);
  void MoveIcons(float seconds);
  const BlobEvo* WayTo(
      const BlobDescription& element) const;  // from the current one, when that wasn't found yet
  bool AreIconsClickable() const;             // beginners get there by a tap

  void Paint();
  void PaintDisplay(Painter& painter);

  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<engine::MeshRenderer> m_Cells;
  engine::Ref<engine::TextMesh> m_Symbol;  // copied for each element that was found
  engine::Ref<engine::TextMesh> m_DisplaySymbol, m_DisplayNumber;
  engine::Ref<ElementList> m_Elements;
  std::vector<engine::Ref<engine::AudioClip>> m_Sounds;
  std::vector<engine::Ref<engine::SceneObject>>
      m_EvolutionIcons;  // by condition, from the first that has a station

  std::optional<EvolutionTracker> tracker_;
  PeriodicTableCamera view_;
  BlobVoice voice_;
  BlobFaceController face_, displayFace_;
  const BlobDescription* current_ = nullptr;
  bool areIconsShown_ = false;
  std::vector<Vector2> iconPlaces_;
  std::string jumping_;
  float jump_ = 0, hop_ = 0, shake_ = 0;  // seconds left: of a cell's blob, of the large one, of an icon
  size_t shaken_ = 0;
  float time_ = 0;

  std::vector<engine::Touch> fingers_;  // that came down beside the buttons
  const BlobDescription* pressed_ = nullptr;
  bool isDisplayPressed_ = false;
  Vector2 pressedAt_;  // on the screen
  bool isLeaving_ = false;
};

}  // namespace Periodo
