#pragma once
// What the things on an artboard do to fit the screen: dock to its sides, and keep a size.
#include <vector>

#include "framework/pictures/artboard/Artboard.h"
#include "framework/pictures/artboard/ScreenUtility.h"

namespace MirelLayout {

class Scale;

enum class AlignMode {
  None,
  TopLeft,
  TopCenter,
  TopRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  BottomLeft,
  BottomCenter,
  BottomRight
};

// Docks to the screen, beside its notches.
class Align : public ArtboardElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Apply() override;
  engine::Bounds Bounds() override;  // with the padding, which grows with a Scale on the same object
  AlignMode Mode = AlignMode::None;
  engine::Vector2 Padding;
  bool IgnoreSafeAreaInsets = false;

 private:
  engine::Vector2 SafeAreaInset(engine::Vector2 side);
};

enum class AnchorAlignment { TopLeft, TopCenter, TopRight, BottomLeft, BottomCenter, BottomRight };

// A value for each kind of screen.
template <class T>
struct ByDevice {
  T Kindle{}, Pad{}, Phone{};
  // The phone's counts everywhere, unless there is one for each.
  const T& Get(bool isDeviceSpecific) const {
    if (!isDeviceSpecific || ScreenUtility::IsPhone()) return Phone;
    return ScreenUtility::IsKindle() ? Kindle : Pad;
  }
};

// Docks to the screen with a margin in points.
class Anchor : public ArtboardElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Apply() override;
  AnchorAlignment Alignment = AnchorAlignment::TopLeft;
  bool IsDeviceSpecific = false;
  ByDevice<engine::Vector2> MarginInPoints;
  engine::Vector2 Margin();  // in the world
};

enum class ScaleDevice { Unknown, Phone, Tablet };

// Has a size for phones and one for tablets.
class Scale : public LayoutComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Apply() override;
  std::vector<float> Factors{1, 1, 1};  // by ScaleDevice; of another length: 1 everywhere
  bool HalfScaleInPhonePortrait = false;
  float Factor() const;
  static ScaleDevice Device();
};

// Is so many points high on every screen.
class SizeInPoints : public ArtboardElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Apply() override;
  bool IsDeviceSpecific = true;
  ByDevice<int> Heights;  // taken from how it was drawn, at first
  float HeightInPoints();
  void SetHeightInPoints(float points);
  static constexpr float DefaultPhoneToPadRatio = 1.584f, DefaultPhoneToPadScale = 0.66f,
                         DefaultPhoneToAndroidRatio = 2.14f;

 private:
  void Init();
  bool m_Initialized = false;
};

}  // namespace MirelLayout
