#include "framework/parents/screens/layout/ScreenLayout.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasScaler.h"
#include "framework/parents/screens/texts/TextUtil.h"

using namespace engine;

namespace MirelStore {

static constexpr float kMargin = 48;
static constexpr float kSaysShare = 0.425f;  // of the width across
static constexpr float kSaysTop = 136;       // below the corner keys
static constexpr float kSaysGap = 40;        // to what stands below it
static constexpr float kNoticeBottom = 68;   // below a panel with a friend, at least
static constexpr float kHidden = 48;         // of the panel below the screen: its lower corners
static constexpr float kLeast = 16;          // between a high panel and the edges
static constexpr float kFloor = 40;          // on which friends stand across
static constexpr float kFeet = 70;           // of them, behind the panel upright
static constexpr float kSmallest = 0.6f;     // of their size: below it they leave

void ScreenLayout::Fields(FieldVisitor& f) {
  LayoutGroup::Fields(f);
  f("m_Kind", m_Kind);
  f("m_NoticeWidth", m_NoticeWidth);
  f("m_FriendsStandBelowText", m_FriendsStandBelowText);
  f("m_Friend", m_Friend);
}

// --- Widths

ScreenLayout::Span ScreenLayout::SaysWidth() const {
  float width = SizeAlong(kHorizontal);
  return {kMargin, (IsUpright() ? width : width * kSaysShare) - 2 * kMargin};
}

ScreenLayout::Span ScreenLayout::PanelWidth() const {
  float width = SizeAlong(kHorizontal);
  if (IsUpright()) return {0, width};
  float notice = std::min(m_NoticeWidth, width - 2 * kMargin);
  if (m_Kind == Kind::Notice) return {(width - notice) / 2, notice};
  return {width * kSaysShare, width * (1 - kSaysShare) - kMargin};
}

void ScreenLayout::Put(RectTransform& child, Span width, float scale) const {
  if (TextUtil::ReadsRightToLeft()) width.start = SizeAlong(kHorizontal) - width.start - width.size;
  child.PlaceFromTopLeft(kHorizontal, width.start, width.size / scale, scale);
}

void ScreenLayout::PlaceHorizontal() {
  const std::vector<RectTransform*>& parts = LayoutChildren();
  if (parts.empty()) return;
  Put(*parts.back(), PanelWidth());
  if (parts.size() < 3) return;
  Put(*parts[1], SaysWidth());
  Span room = IsUpright() ? Span{0, SizeAlong(kHorizontal)} : SaysWidth();
  friendsScale_ = std::min(1.0f, room.size / std::max(UiLayout::PreferredSize(*parts[0], kHorizontal), 1.0f));
  Put(*parts[0], room, friendsScale_);
}

// --- Heights

void ScreenLayout::PlaceVertical() {
  const std::vector<RectTransform*>& parts = LayoutChildren();
  if (parts.empty()) return;
  PlacePanel(*parts.back());
  if (parts.size() < 3) return;
  float height = UiLayout::PreferredSize(*parts[1], kVertical), top = kSaysTop;
  if (IsUpright()) {
    float friends = m_FriendsStandBelowText ? UiLayout::PreferredSize(*parts[0], kVertical) - kFeet : 0;
    friends = std::max(friends, 0.0f);
    top = std::max(kSaysTop, m_PanelTop - friends - kSaysGap - height);
  }
  parts[1]->PlaceFromTopLeft(kVertical, top, height, 1);
  PlaceFriends(*parts[0], top + height);
}

// One that is too high for the screen is drawn smaller.
void ScreenLayout::PlacePanel(RectTransform& panel) {
  float room = SizeAlong(kVertical), wanted = UiLayout::PreferredSize(panel, kVertical);
  float scale = std::min(1.0f, (room - 2 * kLeast) / std::max(wanted, 1.0f)), height = wanted * scale;
  m_PanelTop = IsUpright() ? room - height : (room - height) / 2;
  if (!IsUpright() && m_Friend && m_Friend->Owner().IsActive()) {
    const float seen = (m_Friend->Height() + m_Friend->AnchoredPosition().y) * scale;  // above the panel
    m_PanelTop = std::min(m_PanelTop + seen / 2, room - kNoticeBottom - height);
  }
  m_PanelTop = std::max(m_PanelTop, kLeast);
  panel.Owner().SetLocalScale(scale);
  panel.PlaceFromTopLeft(kVertical, m_PanelTop, wanted + (IsUpright() ? kHidden : 0), scale);
  FitFriend(scale);
}

// Ears and antennas stay on the screen.
void ScreenLayout::FitFriend(float panelScale) {
  if (!m_Friend) return;
  float hidden = -m_Friend->AnchoredPosition().y, room = (m_PanelTop - kLeast) / panelScale;
  float scale = Clamp01((room + hidden) / std::max(m_Friend->Height(), 1.0f));
  m_Friend->Owner().SetLocalScale(scale);
}

// They are smaller when words need the room, and leave when it is too little.
void ScreenLayout::PlaceFriends(RectTransform& friends, float saysBottom) {
  const float height = UiLayout::PreferredSize(friends, kVertical);
  const float floor = IsUpright() ? m_PanelTop + kFeet : SizeAlong(kVertical) - kFloor;
  float scale = friendsScale_;
  if (!IsUpright()) {
    scale = std::min(scale, (floor - saysBottom - kLeast) / std::max(height, 1.0f));
    const Span room = SaysWidth();
    const float width = room.size / friendsScale_ * scale;
    if (scale > 0) Put(friends, {room.start + (room.size - width) / 2, width}, scale);
  }
  const bool fits = scale > kSmallest * friendsScale_;
  friends.PlaceFromTopLeft(kVertical, floor - height * scale, height, scale);
  friends.Owner().SetLocalScale(fits ? scale : 0);
}

void ShorterSideScaler::Apply() {
  Ref<CanvasScaler> scaler = Get<CanvasScaler>();
  if (!scaler) return;
  scaler->SetReferenceResolution({m_Units, m_Units});
  scaler->SetMatchWidthOrHeight(Screen::Width() < Screen::Height() ? 0 : 1);
}

}  // namespace MirelStore
