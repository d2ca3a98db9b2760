#pragma once
// Where the parts of a screen for parents stand. One half says what it is about, the other, a panel, is where
// it is done: at the end of a line across, at the bottom upright, where the thumb is.
#include "engine/ui/LayoutGroup.h"

namespace MirelStore {

class ScreenLayout : public engine::LayoutGroup {
 public:
  // Halves: its children are the friends that watch, what says, and the panel. Notice: the panel alone.
  enum class Kind { Halves, Notice };
  void Fields(engine::FieldVisitor& f) override;
  void MeasureVertical() override {}
  void PlaceHorizontal() override;
  void PlaceVertical() override;

 private:
  struct Span {
    float start, size;  // from the left or the top
  };
  bool IsUpright() const { return SizeAlong(engine::kVertical) > SizeAlong(engine::kHorizontal); }
  Span SaysWidth() const;
  Span PanelWidth() const;
  void Put(engine::RectTransform& child, Span width, float scale = 1) const;
  void PlacePanel(engine::RectTransform& panel);
  void FitFriend(float panelScale);
  void PlaceFriends(engine::RectTransform& friends, float saysBottom);
  Kind m_Kind = Kind::Halves;
  float m_NoticeWidth = 720;
  bool m_FriendsStandBelowText = false;         // upright; else beside it
  engine::Ref<engine::RectTransform> m_Friend;  // looks over the panel's edge
  float m_PanelTop = 0, friendsScale_ = 1;
};

// Keeps the shorter side of the screen at so many units, however it is held.
class ShorterSideScaler : public engine::UiComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Units", m_Units); }
  void OnEnable() override { Apply(); }
  void OnFrame() override { Apply(); }

 private:
  void Apply();
  float m_Units = 720;
};

}  // namespace MirelStore
