/*
 * Declares the controller that binds the chart's scene together: the board view, the plants on it,
 * the lines between them, the info box and two touch receivers. It owns the plants and the
 * receivers, while the chosen and the hovered plant are plain pointers. State that lasts from one
 * frame to the next is held in two separate enums, one for the camera and one for the evolution
 * sequence, beside a few timers.
 */
#pragma once
// All species on a board. Those that the child has had can be chosen; the others are shadows. Arrows show
// what becomes of the chosen one, which comes and stands before the board.
#include "modules/Greenvat/chart/ChartInfoBox.h"
#include "modules/Greenvat/chart/ChartInputController.h"
#include "modules/Greenvat/chart/ChartLine.h"
#include "modules/Greenvat/chart/ChartPlant.h"
#include "modules/Greenvat/game/SceneController.h"

namespace Greenvat {

class ChartController : public SceneController, public ILateSetuppable, public ITickable {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  // Held in cameraState_, apart from state_, so a change to one enum leaves the other as it was.
  enum class CameraState { Normal, Centering };
  enum class State {
    Normal,
    ZoomingIn,
    ZoomingInForEvolve,
    DelayParticles,
    EvolutionParticles,
    LineAfterEvolution
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void SetCurrentPlant(const PlantSaveData& plant) override;

 protected:
  void OnFadeOutStart() override;

 private:
  struct CharacterSwitchingInfo {
    PlantSaveData newPlant;
    Vector3 characterStartPosition;
    float time = 0, duration = 0.7f;
    bool isSwitchingPlant = false;
    engine::Curve curve = engine::Curve::Ease(0, 1);
  };

  // --- The board
  void AddPlants();
  // Gives a pointer, while SelectPlant, FadePlant and HighlightEvolvables take references, so a
  // caller must be sure that it isn't null before passing the plant on.
  ChartPlant* ChartPlantForID(int32_t type) const;
  ChartPlant* PlantAtPosition(const Vector2& at) const;
  bool IsUnlocked(const ChartPlant& plant) const;
  void SelectPlant(ChartPlant& plant, bool drawLines);
  // Being const covers only the controller's own members; the plants behind the unique_ptrs can
  // still be changed from here.
  void UpdatePlantVisibility() const;
  void HighlightEvolvables(const ChartPlant& plant);
  void FadePlant(ChartPlant& plant, bool fadeIn);
  void DrawLinesForPlant(const ChartPlant& plant);
  void UndrawLines();
  // Gives species ids, not plants, in the same integer type that ChartPlantForID takes.
  std::vector<int32_t> EvolutionsOf(const ChartPlant& plant) const;

  // --- Each frame
  void Enter(State state);
  void Step();
  void Zoom();
  void EnterEvolutionParticles();
  bool HandleInput();  // true while a finger may be tapping
  void Hover(ChartPlant* plant);
  void UpdateHover();
  void UpdateTints();
  void WobbleSelected();
  void Leave();

  // --- Who stands before it
  void UpdateCharacterSwitch();
  void PerformCharacterSwitch(const PlantSaveData& plant);

  engine::Ref<engine::SceneObject> board, rays, slot, ground, currentCharacterAttachPoint;
  engine::Ref<ChartInfoBox> infoBox;
  engine::Ref<engine::SceneObject> linePrefab;
  // With these defaults six columns span 5 * 4.3 = 21.5, so they run from -10.75 to 10.75 and are
  // centred on x = 0. crossBreedPlace is in line with the last column, and seven spacings below
  // the first row: 13.6 - 7 * 5.1 = -22.1.
  Vector2 window{0, 2}, firstPlace{-10.75f, 13.6f}, spacing{4.3f, 5.1f}, crossBreedPlace{10.75f, -22.1f};
  Vector3 standingPlace;
  int columns = 6;
  float characterSize = 4.4f, endZoom = 1.5f, zoomDuration = 1.1f, delayDuration = 0.5f,
        particlesDuration = 0.7f;
  // selectedRotationCurve_ starts as a copy of selectedUpDownCurve_, so it must stay declared
  // after it.
  engine::Curve selectedUpDownCurve_ = engine::Curve::Ease(0, 1),
                selectedRotationCurve_ = selectedUpDownCurve_, normalTintCurve_{"0:0 0.5:1"},
                transitionInTintCurve_{"0:0 0.7:1"}, silhouetteScaleCurve_{"0:1 0.2:1.15 0.45:0.96 0.7:1"},
                xBreedScaleInCurve_{"0:0 0.35:1.15 0.5:1"};
  CharacterSwitchingInfo characterSwitchingInfo_;

  ChartBoard view_;
  // Each plant has its own allocation, so plain pointers to plants stay valid when the vector
  // grows; they dangle once an entry is removed.
  std::vector<std::unique_ptr<ChartPlant>> chartPlants_;
  ChartPlant *xBreedChartPlant_ = nullptr, *selectedPlant_ = nullptr, *hoverPlant_ = nullptr;
  // Its constructor takes a ChartBoard by reference and keeps that reference. Declared after
  // view_, it is destroyed before it.
  std::unique_ptr<ChartInputController> inputController_;
  std::unique_ptr<ChartPlantTouchReceiver> chartPlantTouchReceiver_;
  std::vector<ChartPlant*> releasedPlants_, evolvableFromCurrent_, fading_;
  // A line can be used again, since ChartLine::SetPositions drops the old path, starts its time
  // anew and shows its object.
  std::vector<engine::Ref<ChartLine>> linePool_;
  size_t activeLines_ = 0;
  TintAnimationInfo sceneTransitionTintInfo_;
  CameraState cameraState_ = CameraState::Normal;
  State state_ = State::Normal;
  float inState_ = 0, selectionTime_ = 0, startZoom_ = 1, leaving_ = 0, seconds_ = 0;
  bool hasFirstSelect_ = false;
};

}  // namespace Greenvat
