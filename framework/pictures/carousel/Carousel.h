#pragma once
// A row or column of cards under a finger. It comes to rest with a card in its place, may go round without an
// end, and may move on by itself. All measures run the way one reads: to the right in a row, downwards in a
// column.
#include "engine/core/Routine.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollRect.h"
#include "framework/pictures/carousel/CarouselSettings.h"

namespace MirelUICarousel {

enum class SnappingDirectionType { DirectionOfLastScroll, Forward, Backward };

class CarouselBase : public engine::ScrollRect {
 public:
  using Cards = std::vector<engine::Ref<CarouselCard>>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { StartRoutine(Initialize()); }
  void OnDisable() override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  using ScrollRect::OnScroll;  // by the wheel

  engine::Event<const Cards&> OnCarouselCardsCreated;  // before they are laid out
  const Cards& CarouselCardsInstances() const { return m_CarouselCardsInstances; }
  bool HasBeenInitialized() const { return m_HasBeenInitialized; }
  bool IsSnapping() const { return m_IsSnapping; }

  void RunSnapping(bool animated, SnappingDirectionType direction, bool isAutoScroll);
  void RunAutoScroll(bool isForced);  // or else only when the settings say so
  void StopAutoScroll();
  void RefreshLayout();

 protected:
  virtual engine::Axis Direction() const = 0;
  virtual int GetThisApp() const { return 0; }  // the identity of the card to begin with
  // A row carries a card over once it is out of sight; a column does as soon as there is room at the other
  // end.
  virtual bool CarriesEarly() const = 0;

 private:
  struct Span {
    float start, end;
    float Middle() const { return (start + end) / 2; }
    float Length() const { return end - start; }
  };
  // Into the reading direction, and back.
  float Along(engine::Vector2 v) const { return Direction() == engine::kHorizontal ? v.x : -v.y; }
  engine::Vector2 Way(float along) const;
  engine::RectTransform& View() const;
  Span ViewSpan() const;
  Span SpanOf(const engine::RectTransform& child) const;  // in the view's space
  std::vector<engine::RectTransform*> ActiveChildren() const;
  void MoveContent(float way);

  engine::Routine Initialize();
  void CreateCarouselCards();
  void CreateSpacer(bool isFront, float space);
  void DisableScrolling();
  bool LeavesHole() const;
  engine::RectTransform* StartingCard() const;

  void OnScroll(engine::Vector2);  // it has moved, by whatever
  void CycleToBack();
  void CycleToFront();
  float WayBack(float moved = 0) const;  // from beyond an end, if the content were moved by so much
  void UpdateOutOfBoundsPosition();

  float WayToSnappingPoint(SnappingDirectionType direction) const;
  engine::Routine RunSnappingLogic(bool animated, SnappingDirectionType direction, bool isAutoScroll);
  engine::Routine SnapContent(bool animated, float way, bool isAutoScroll);
  engine::Routine SnapBounceContent(float way);
  engine::Routine RunAutoScrollLogic();
  void StopSnapping();

  engine::Ref<CarouselSettings> m_CarouselSettings;
  engine::Ref<engine::HorizontalOrVerticalLayoutGroup> m_LayoutGroup;
  Cards m_CarouselCardsInstances;
  engine::Vector2 m_PreviousContentPosition, m_ScrollDelta;
  engine::Routine m_SnappingRoutine, m_AutoScrollRoutine;
  bool m_HasBeenInitialized = false, m_IsSnapping = false;
};

class CarouselHorizontal : public CarouselBase {
 protected:
  engine::Axis Direction() const override { return engine::kHorizontal; }
  bool CarriesEarly() const override { return false; }
};

class CarouselVertical : public CarouselBase {
 protected:
  engine::Axis Direction() const override { return engine::kVertical; }
  bool CarriesEarly() const override { return true; }
};

}  // namespace MirelUICarousel
