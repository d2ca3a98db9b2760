#pragma once
// The table of all elements. Those that were found look out of their cells; a tap takes one along to the laboratory.
#include <optional>

#include "modules/Periodo/lab/LabController.h"

namespace Periodo {

class GridComponentsHandler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnBackButton() { GoToScene("Lab.scene"); }

 private:
  Vector2 PlaceOf(const BlobDescription& element) const;
  void PickGridComponent(Vector2 at);
  void ShowEvolutionIcons(const BlobDescription& element);
  const char* StationFor(const BlobDescription& element) const;  // none: it can't be reached by a tap
  void Paint();

  engine::Ref<engine::Camera> m_Camera;
  engine::Ref<engine::MeshRenderer> m_Cells;
  engine::Ref<engine::TextMesh> m_Symbol;  // copied for each element that was found
  engine::Ref<ElementList> m_Elements;
  std::vector<engine::Ref<engine::AudioClip>> m_Sounds;
  std::vector<engine::Ref<engine::SceneObject>> m_EvolutionIcons;  // by condition, from the first that has a station

  std::optional<EvolutionTracker> tracker_;
  BlobFaceController face_;
  const BlobDescription* current_ = nullptr;  // whose ways on are shown
  std::string jumping_;
  float jump_ = 0;  // seconds left
};

}  // namespace Periodo
