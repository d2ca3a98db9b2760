/*
 * Fits the things on an artboard to the screen whenever Apply runs. Two of the classes turn an
 * enum into a side from -1 to 1 on either axis and pass it to Dock with a margin, the other two
 * set the owner's local scale. Screen measures come in pixels or points and become artboard units
 * by the ratio of the artboard's size to the screen's. A new scale moves an object's edges, so the
 * scaling classes dock what depends on them again afterwards.
 */
#include "framework/pictures/artboard/ArtboardElements.h"

#include <algorithm>

#include "engine/device/Screen.h"

using namespace engine;

namespace MirelLayout {

// --- Align

void Align::Fields(FieldVisitor& f) {
  ArtboardElement::Fields(f);
  f("m_Mode", Mode);
  f("m_Padding", Padding);
  f("m_IgnoreSafeAreaInsets", IgnoreSafeAreaInsets);
}

engine::Bounds Align::Bounds() {
  engine::Bounds box = ArtboardElement::Bounds();
  Ref<Scale> scale = Get<Scale>();
  // Extents are half sizes, so the padding counts at both sides: 0.5 with a factor of 2 makes the
  // box 2 wider.
  box.extents += Vector3(Padding * (scale ? scale->Factor() : 1));
  return box;
}

// The lower corners ignore what lies below them.
Vector2 Align::SafeAreaInset(Vector2 side) {
  Vector2 screen = ScreenUtility::Size();
  if (IgnoreSafeAreaInsets || !(screen.x > 0 && screen.y > 0)) return {};
  Rect safe = Screen::SafeArea();
  Vector2 inset;
  // With a screen of 2000 pixels and a safe area from 100 to 1900, both sides give 100; on an
  // artboard 20 wide that is an inset of 1.
  if (side.x != 0) inset.x = side.x < 0 ? safe.x : screen.x - safe.XMax();
  if (side.y > 0) inset.y = screen.y - safe.YMax();
  if (side.y < 0 && side.x == 0) inset.y = safe.y;
  Vector2 size = GetArtboard().Size;
  return {inset.x * size.x / screen.x, inset.y * size.y / screen.y};
}

void Align::Apply() {
  // None becomes -1 and leaves the object where it is. BottomLeft is 7, so place 6: column 6 % 3 -
  // 1 = -1, row 1 - 6 / 3 = -1.
  int place = static_cast<int>(Mode) - 1;
  if (place < 0 || place > 8) return;
  Vector2 side(static_cast<float>(place % 3 - 1), static_cast<float>(1 - place / 3));
  Dock(side, SafeAreaInset(side));
}

// --- Anchor

void Anchor::Fields(FieldVisitor& f) {
  ArtboardElement::Fields(f);
  f("Alignment", Alignment);
  f("IsDeviceSpecific", IsDeviceSpecific);
  f("MarginInPointsKindle", MarginInPoints.Kindle);
  f("MarginInPointsPad", MarginInPoints.Pad);
  f("MarginInPointsPhone", MarginInPoints.Phone);
}

Vector2 Anchor::Margin() {
  float height = ScreenUtility::HeightInPoints();
  // Both axes use the ratio of the heights, so a point is equally long in either direction: 40
  // points on an artboard 10 high and a screen of 800 points are 0.5.
  return height > 0 ? MarginInPoints.Get(IsDeviceSpecific) * (ArtboardHeight() / height) : Vector2();
}

void Anchor::Apply() {
  int place = static_cast<int>(Alignment);
  if (place < 0 || place > 5) return;
  Dock({static_cast<float>(place % 3 - 1), place < 3 ? 1.0f : -1.0f}, Margin());
}

// --- Scale

void Scale::Fields(FieldVisitor& f) {
  LayoutComponent::Fields(f);
  f("m_Factors", Factors);
  f("m_HalfScaleInPhonePortrait", HalfScaleInPhonePortrait);
}

ScaleDevice Scale::Device() {
  constexpr float kPhoneInches = 2.6932669f;  // the shorter side
  Vector2 size = ScreenUtility::Size();
  // A screen that doesn't tell its density counts as a tablet. 1080 pixels at 440 a inch are 2.45
  // inches, a phone.
  bool isPhone = Screen::Dpi() > 0 && std::min(size.x, size.y) / Screen::Dpi() <= kPhoneInches;
  return isPhone ? ScaleDevice::Phone : ScaleDevice::Tablet;
}

// Device never gives Unknown, so the first entry isn't used here.
float Scale::Factor() const { return Factors.size() == 3 ? Factors[static_cast<size_t>(Device())] : 1; }

void Scale::Apply() {
  ScreenOrientation held = Screen::Orientation();
  bool upright = held == ScreenOrientation::kPortrait || held == ScreenOrientation::kPortraitUpsideDown;
  bool half = HalfScaleInPhonePortrait && upright && Device() == ScaleDevice::Phone;
  Owner().SetLocalScale(Factor() * (half ? 0.5f : 1));
  // Comes after the scale, since docking depends on the bounds that it has just changed.
  if (Ref<Align> align = Get<Align>()) align->Apply();
}

// --- SizeInPoints

void SizeInPoints::Fields(FieldVisitor& f) {
  ArtboardElement::Fields(f);
  f("HeightInPointsKindle", Heights.Kindle);
  f("HeightInPointsPad", Heights.Pad);
  f("HeightInPointsPhone", Heights.Phone);
  f("IsDeviceSpecific", IsDeviceSpecific);
  f("m_Initialized", m_Initialized);
}

float SizeInPoints::HeightInPoints() {
  float board = ArtboardHeight();
  return board > 0 ? std::max(1.0f, ScreenUtility::HeightInPoints() * Bounds().extents.y * 2 / board) : 1;
}

void SizeInPoints::SetHeightInPoints(float points) {
  float drawn = ScreenUtility::HeightInPoints() * LocalBounds().extents.y * 2;
  // The inverse of HeightInPoints: 160 points, for a drawing 2 high on an artboard of 10 and a
  // screen of 800 points, need a scale of 160 * 10 / 1600 = 1.
  if (drawn > 0) Owner().SetLocalScale(std::max(points, 1.0f) * ArtboardHeight() / drawn);
}

void SizeInPoints::Init() {
  // Without a height there is nothing to measure yet; the flag stays false and the next Apply
  // tries again.
  if (m_Initialized || !(Bounds().extents.y > 0)) return;
  bool isPhone = ScreenUtility::IsPhone();
  // The scale must be set before measuring, because HeightInPoints reads the scaled bounds. A
  // measured 158.4 on a pad gives 100 for Phone, 158 for Pad and 214 for Kindle.
  Owner().SetLocalScale(isPhone ? 1 : DefaultPhoneToPadScale);
  float height = HeightInPoints();
  Heights.Phone = RoundToInt(isPhone ? height : height / DefaultPhoneToPadRatio);
  Heights.Pad = RoundToInt(isPhone ? height * DefaultPhoneToPadRatio : height);
  Heights.Kindle = RoundToInt(static_cast<float>(Heights.Phone) * DefaultPhoneToAndroidRatio);
  m_Initialized = true;
}

void SizeInPoints::Apply() {
  Init();
  if (m_Initialized) SetHeightInPoints(static_cast<float>(Heights.Get(IsDeviceSpecific)));
  for (const Ref<Anchor>& anchor : GetAllBelow<Anchor>()) anchor->Apply();
}

}  // namespace MirelLayout
