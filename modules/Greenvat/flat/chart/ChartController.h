#pragma once
// All species on a board. Those that the child has had can be chosen; the others are shadows. Arrows show
// what becomes of the chosen one, and by what care, or together with whom.
#include "framework/mirellocalization/LocalizedStringReference.h"
#include "modules/Greenvat/flat/character/CharacterPlant.h"
#include "modules/Greenvat/flat/shell/SceneController.h"

namespace engine {
class Text;
}

namespace Greenvat::Flat {

class ChartController : public SceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  struct ChartPlant {
    std::unique_ptr<PlantView> view;
    int32_t id = 0;  // of the plant; 0 while it is unknown
    engine::Vector2 at;
    float grown = 0, wait = 0;
  };
  struct ChartLine {
    engine::Vector2 from, to;
    bool isNews = false;  // it leads to somebody that is still unknown
    NurtureEffectType care = NurtureEffectType::None;
    std::shared_ptr<PlantView> partner;  // its head sits on the line
    engine::Vector2 bow;                 // how far its middle is pulled aside
    float drawn = 0;
  };
  void OnFingerDown(const Finger& finger) override;
  void OnFingerHeld(const Finger& finger) override;
  void OnFingerUp(const Finger& finger, bool cancelled) override;
  ChartPlant* PlantAtPosition(engine::Vector2 at);
  ChartPlant* ChartPlantForType(int32_t type);
  void AddPlant(const PlantSaveData& data, engine::Vector2 at, bool isKnown);
  void SelectPlant(size_t plant);
  void DrawLinesForPlant(const ChartPlant& plant);
  void ShowNames(const PlantView& plant);
  void SwitchCharacter(float seconds);
  void RevealNewSpecies(float seconds);
  bool IsRevealing() const { return revealTime_ < kRevealTime; }
  void MakeCharacter(int32_t id, float x);
  void Paint();
  void PaintLine(PlantPainter& painter, const ChartLine& line) const;
  void PaintCare(PlantPainter& painter) const;

  engine::Ref<engine::MeshRenderer> m_Board, m_Plants;
  engine::Ref<MirelLocalization::LocalizedStringReference> m_Names;
  engine::Ref<engine::Text> m_LocalizedText, m_LatinText;
  CollisionManager room_;
  Particles particles_;
  std::vector<ChartPlant> plants_;
  std::vector<ChartLine> lines_;
  float column_ = 0;  // how far its columns are apart
  size_t selected_ = 0, hovered_ = ~size_t{0};
  std::unique_ptr<CharacterPlant> character_;
  int32_t newPlantId_ = 0;  // that comes when the one in front has left
  bool isCharacterTouched_ = false;
  engine::Vector2 touchStart_;
  static constexpr float kRevealTime = 4.4f;
  float time_ = 0, selectionTime_ = 0, revealTime_ = kRevealTime;
};

}  // namespace Greenvat::Flat
