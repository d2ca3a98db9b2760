#pragma once
// What fingers do to those who receive them: press, drag, tap, pinch. What a Pull method tells holds until
// the next frame. A gesture may be handed on to somebody else while a finger is down, so whoever uses one
// shares it.
#include "modules/Jiggum/touch/TouchInputSystem.h"

namespace Jiggum {

class TouchGesture {
 public:
  explicit TouchGesture(std::shared_ptr<TouchReceiver> receiver);
  virtual ~TouchGesture();
  TouchGesture(const TouchGesture&) = delete;
  virtual void Release() {}
  virtual void OnUpdateInput(const TouchList&) {}
  virtual void Tick() {}
  using PositionFunc = engine::Delegate<engine::Vector2(const TiTouch&)>;

 protected:
  TouchRef Take(const TouchList& touches, const TiTouch* ignoreTouch = nullptr) const;
  void EatOthers(const TouchList& touches) const;
  static void LetGo(TouchRef& touch);  // it is nobody's until it comes down again
  std::shared_ptr<TouchReceiver> receiver_;
};

class ButtonGesture : public TouchGesture {
 public:
  using TouchGesture::TouchGesture;
  void OnUpdateInput(const TouchList& touches) override;
  void Tick() override { pendingRelease_ = false; }
  void Release() override;
  bool PullIsPressed() const { return touch_ && receiver_->Accepts(*touch_); }  // the finger is on it
  bool PullReleased() const { return pendingRelease_; }                         // lifted on it

 private:
  TouchRef touch_;
  bool pendingRelease_ = false;
};

// Raw positions are pixels; the others go through the position function. With an offset function a dragged
// thing keeps its distance from the finger.
class PanGesture : public TouchGesture {
 public:
  using OffsetFunc = engine::Delegate<engine::Vector2()>;
  explicit PanGesture(std::shared_ptr<TouchReceiver> receiver, PositionFunc positionFunc = {},
                      OffsetFunc offsetFunc = {})
      : TouchGesture(std::move(receiver)),
        positionFunc_(std::move(positionFunc)),
        offsetFunc_(std::move(offsetFunc)) {}
  void OnUpdateInput(const TouchList& touches) override;
  void Tick() override { pendingRelease_ = pendingPress_ = pendingCancel_ = false; }
  void Release() override;

  virtual bool PullIsPanning() const { return touch_ != nullptr; }
  virtual bool PullPressed() const { return pendingPress_; }
  bool PullReleased() const { return pendingRelease_; }
  bool PullCancel() const { return pendingCancel_; }
  bool HasEnded() const { return pendingRelease_ || pendingCancel_; }
  bool HasTouch() const { return touch_ != nullptr; }
  bool IsActive() const { return touch_ || pendingRelease_; }
  double TouchTime() const { return touchTime_; }

  engine::Vector2 PullPanStartPositions() const { return start_; }
  engine::Vector2 PullRawPanStartPositions() const { return startRaw_; }
  engine::Vector2 PullPanPositions() const { return current_ - startOffset_; }
  engine::Vector2 PullRawPanPositions() const { return currentRaw_; }
  engine::Vector2 PullTranslation() const { return current_ - previous_; }
  engine::Vector2 PullRawPreviousPanPosition() const { return previousRaw_; }
  float RawWay() const { return engine::Distance(startRaw_, currentRaw_); }  // from where it came down

  TouchRef ReleaseTouch(bool release);  // hands the finger over to another gesture
  void TakeTouch(const TouchRef& newTouch);

 protected:
  void StartOn(const TouchRef& touch);
  void Follow();
  TouchRef touch_;
  double touchTime_ = 0;
  engine::Vector2 start_, startRaw_, startOffset_, current_, currentRaw_, previous_, previousRaw_;
  PositionFunc positionFunc_;
  OffsetFunc offsetFunc_;
  bool pendingRelease_ = false, pendingPress_ = false, pendingCancel_ = false;
};

// A drag that begins as a tap: it turns when the finger has moved or stayed for a while.
class PanTapGesture : public PanGesture {
 public:
  PanTapGesture(std::shared_ptr<TouchReceiver> receiver, float tapDuration, PositionFunc positionFunc = {},
                OffsetFunc offsetFunc = {})
      : PanGesture(std::move(receiver), std::move(positionFunc), std::move(offsetFunc)),
        tapDuration_(tapDuration) {}
  void OnUpdateInput(const TouchList& touches) override;
  void Tick() override;
  bool IsTap() const { return isTap_; }
  bool PullIsPanning() const override { return touch_ && !isTap_; }
  bool PullPressed() const override { return pendingPanPress_; }
  bool PullTapPressed() const { return pendingPress_; }
  bool PullPanReleased() const { return pendingRelease_ && !isTap_; }
  bool PullTapReleased() const { return pendingRelease_ && isTap_; }

 private:
  float tapDuration_;
  bool pendingPanPress_ = false, isTap_ = false;
};

// A short touch that stays where it was.
class TapGesture : public TouchGesture {
 public:
  explicit TapGesture(std::shared_ptr<TouchReceiver> receiver, PositionFunc positionFunc = {})
      : TouchGesture(std::move(receiver)), positionFunc_(std::move(positionFunc)) {}
  void OnUpdateInput(const TouchList& touches) override;
  void Tick() override { pendingTap_ = false; }
  void Release() override;
  bool PullTap() const { return pendingTap_; }
  engine::Vector2 PullTapPosition() const { return tapPosition_; }

 private:
  TouchRef touch_;
  double touchTime_ = 0;
  engine::Vector2 touchStartPos_, tapPosition_;
  PositionFunc positionFunc_;
  bool pendingTap_ = false;
};

// Two fingers that move apart, together, or round each other.
class PinchGesture : public TouchGesture {
 public:
  using TouchGesture::TouchGesture;
  void OnUpdateInput(const TouchList& touches) override;
  void Tick() override { pendingPress_ = pendingRelease_ = false; }
  void Release() override;
  bool PullIsPinching() const { return touch1_ && touch2_; }
  bool PullPressed() const { return pendingPress_; }    // the second finger has come
  bool PullRelease() const { return pendingRelease_; }  // one of them has left
  float PullDistance() const { return currentDistance_; }
  float PullAngle() const { return currentAngle_; }  // degrees
  float PullZoom() const { return currentDistance_ - startDistance_; }
  float PullRotation() const { return currentAngle_ - startAngle_; }

 private:
  void Update(TouchRef& touch, const TouchRef& other, const TouchList& touches);
  TouchRef touch1_, touch2_;
  float currentDistance_ = 0, currentAngle_ = 0, startDistance_ = 0, startAngle_ = 0;
  bool pendingPress_ = false, pendingRelease_ = false;
};

// Tells of fingers that belong to others, too, and takes none.
class PassthroughGesture : public TouchGesture {
 public:
  using TouchGesture::TouchGesture;
  void OnUpdateInput(const TouchList& touches) override;
  void Tick() override { pendingTouch_ = false; }
  void Release() override { pendingTouch_ = false; }
  bool PullTouch() const { return pendingTouch_; }

 private:
  bool pendingTouch_ = false;
};

}  // namespace Jiggum
