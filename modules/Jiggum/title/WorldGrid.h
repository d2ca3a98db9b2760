/*
 * Declares the grid of worlds, its cells and the buttons around it. WorldGrid holds the list, the
 * page and the mode, and tells its cells where to be and how to look; a cell animates towards that
 * and knows nothing of pages. The buttons hold no state of the grid: they call TurnPage or
 * ToggleDeleteMode and read the mode back. Setup has to have made the gesture before Activate or
 * Deactivate is called.
 */
#pragma once
// All worlds, six on a page, the latest first, and a cell that begins another one. A swipe turns the page;
// while the bin is on, two taps take a world away.
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/buttons/BaseButton.h"

namespace Jiggum {

class WorldGridCell : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

  // A tap leads from Delete to DeleteConfirm, and another one deletes; the next Layout of the grid
  // leads back to Delete.
  enum class State { Normal, Delete, DeleteConfirm };
  State CurrentState() const { return state_; }
  void SetState(State state);
  void SetTargetLocalPosition(engine::Vector2 target, bool animated);
  bool IsScrolling() const;
  void SetSelected(bool selected);
  void SetSeen(bool seen);  // its picture is kept only while it is
  int64_t Id = 0;           // 0: begins a new world

 private:
  void LoadScreenshot();
  engine::Ref<engine::SpriteRenderer> m_Screenshot;
  engine::Ref<engine::SceneObject> m_TrashCan, m_Plus, m_Lid;
  State state_ = State::Normal;
  // newlyLoaded_ holds until the first placement, which is not animated. hasPicture_ says that
  // loading was tried, not that it worked.
  bool selected_ = false, newlyLoaded_ = true, hasPicture_ = false;
  // In seconds of Time::Now; a start of -1 means that no slide has been asked for.
  double selectedTime_ = 0, animationStartTime_ = -1;
  engine::Vector2 start_, target_;
  // From 0, closed, to 1, open.
  float lid_ = 0;
};

class DeleteModeToggleButton;
class WorldPageButton;
class WorldGridHomeButton;

class WorldGrid : public GuiBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnAspectRatioChange() override;

  void Activate();
  void Deactivate();
  void TurnPage(int pages);
  void ToggleDeleteMode(bool playSound);
  bool IsInDeleteMode() const { return deleteMode_; }
  void DeleteCell(WorldGridCell& cell);

 private:
  void PlaceCornerButtons();
  void Show();
  void Layout(bool animated);
  void LayoutDots();
  engine::Vector2 PositionOf(int index) const;
  int PageOf(int index) const { return index / kWorldsPerPage; }
  int PageCount() const;
  void OnPress();
  void LetGo();
  void OnRelease();
  void PerformAction(WorldGridCell& cell);
  // PositionOf lays out two rows of three, so another number here needs a change there.
  static constexpr int kWorldsPerPage = 6;

  engine::Ref<engine::SceneObject> m_CellTemplate, m_Cells, m_DotTemplate, m_MoreTemplate, m_Dots, m_Friends;
  engine::Ref<DeleteModeToggleButton> m_DeleteModeButton;
  engine::Ref<WorldGridHomeButton> m_HomeButton;
  engine::Ref<WorldPageButton> m_LeftPageButton, m_RightPageButton;
  engine::Curve sizeCurve;  // by the screen's width over its height

  // The first is the cell with Id 0; the others follow in the order of SavedWorlds::ListWorlds.
  std::vector<engine::Ref<WorldGridCell>> cells_;
  std::vector<engine::Ref<engine::SceneObject>> dots_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<PanTapGesture> panTapGesture_;
  // The cell under a press; null when none was hit or the press has become a pan.
  engine::Ref<WorldGridCell> panOverCell_;
  // In the grid's own units, the speed per frame.
  float panOffset_ = 0, panSpeed_ = 0, screenWidth_ = 18;
  int page_ = 0;
  bool deleteMode_ = false, active_ = false;
};

class WorldPageButton : public BaseButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void PerformAction() override;
  void SetActive(bool active);  // it shrinks away

 private:
  engine::Ref<WorldGrid> m_WorldGrid;
  // Pages to turn by: positive goes on, negative goes back.
  int m_Direction = 1;
  // While false the button may still be seen, shrinking.
  bool active_ = true;
};

class DeleteModeToggleButton : public BaseButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void PerformAction() override;

 private:
  engine::Ref<WorldGrid> m_WorldGrid;
  engine::Ref<engine::SceneObject> m_Lid;
  float open_ = 0;
};

class WorldGridHomeButton : public BaseButton {
 public:
  void PerformAction() override;
};

}  // namespace Jiggum
