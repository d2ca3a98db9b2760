#pragma once
// Radios hop to their music. All that are seen are on, or all are off, and then the music of the world is,
// too.
#include "modules/Jiggum/objects/JObjectView.h"

namespace Jiggum {

class RadioObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  void OnTap() override;
  void MagicTrigger() override;
  void OnUserCreated() override;
  void OnReleasedInWorld() override;
  engine::Vector2 Scale() const override { return JObjectView::Scale() * (1 + bounce_); }
  float Rotation() const override { return turn_ * 45; }
  float AntennaRotation() const { return turn_ * 90; }

 private:
  float bounce_ = 0, turn_ = 0;
};

// One in each realm.
class RadioManager {
 public:
  explicit RadioManager(Realm& realm) : realm_(realm) {}
  bool RadioOnScreenIsPlaying() const { return isPlaying_; }
  void SetAllRadiosInView(bool on);
  void ForceMusic(bool enabled) { shouldFadeOutMusic_ = !enabled; }
  void ClearAllRadios() { shouldFadeOutMusic_ = isPlaying_ = isSilent_ = false; }  // the realm is left
  void Update(float seconds, const engine::Rect& view);

 private:
  template <class Visit>
  void VisitRadiosOnScreen(Visit&& visit) const;
  static constexpr float FadeTime = 1;
  Realm& realm_;
  engine::Rect view_;
  bool isPlaying_ = false, isSilent_ = false;  // some radios that are seen
  bool shouldFadeOutMusic_ = false;
  float musicShare_ = 1;
};

}  // namespace Jiggum
