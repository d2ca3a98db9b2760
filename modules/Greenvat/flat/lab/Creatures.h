#pragma once
// What else lives around the plants: a clock, a spider that watches, a fly, and a storm outside.
#include <vector>

#include "modules/Greenvat/flat/view/PlantPainter.h"
#include "modules/Greenvat/shell/AudioHub.h"

namespace Greenvat::Flat {

// Blink, and follow a point. When it is surprised, they are wide open.
class BugEyes {
 public:
  void LookAt(engine::Vector2 at) { lookAt_ = at; }
  void Surprise(float seconds) { surprised_ = seconds; }
  bool IsSurprised() const { return surprised_ > 0; }
  void Sleep(bool sleeps) { sleeps_ = sleeps; }
  bool IsSleeping() const { return sleeps_; }
  void Tick(float seconds);
  void Paint(PlantPainter& painter, engine::Vector2 middle, float apart, float size) const;

 private:
  engine::Vector2 lookAt_;
  float blink_ = 2, surprised_ = 0, time_ = 0;
  bool sleeps_ = false;
};

// Shows the time of the device.
class Clock {
 public:
  explicit Clock(engine::Vector2 at) : at_(at) {}
  void Tick(float seconds);
  void Paint(PlantPainter& painter) const;

 private:
  engine::Vector2 at_;
  float second_ = -1, minute_ = 0, hour_ = 0;  // as the hands show them
};

class Spider {
 public:
  Spider(engine::Vector2 at, float ceiling) : at_(at), ceiling_(ceiling) {}
  void Surprise(float seconds) { eyes_.Surprise(seconds); }
  void Tick(float seconds, engine::Vector2 watched);
  void Paint(PlantPainter& painter) const;

 private:
  engine::Vector2 Place() const;
  engine::Vector2 at_;
  float ceiling_, time_ = 0, pulledUp_ = 0;
  BugEyes eyes_;
};

// It sits somewhere, or circles around the head of a plant. Once it was eaten, another one comes.
class Fly {
 public:
  // Who is hunted sits down first.
  Fly(const AudioHub& sounds, std::vector<engine::Vector2> perches, bool isHunted);
  void Tick(float seconds, engine::Vector2 followed);
  void Paint(PlantPainter& painter) const;
  bool IsNear(engine::Vector2 mouth) const;  // only while it flies
  bool IsCaught(float seconds);              // asked while a mouth is near: whether it is snapped up now
  engine::Vector2 Position() const { return at_; }
  static bool SleepsAt(int64_t utcSeconds);  // at weekends it is late

 private:
  void SitDown();
  void TakeOff();
  void Sit(float seconds, engine::Vector2 followed);
  void Circle(float seconds, engine::Vector2 followed);
  const AudioHub& sounds_;
  std::vector<engine::Vector2> perches_;
  engine::Vector2 at_, follow_, speed_;
  bool sits_ = false, beats_ = true;
  float time_ = 0, nextBuzz_ = 1, closeToMouthTime_ = 0, eaten_ = 0;
  BugEyes eyes_;
};

// Flashes now and then, and startles the plants.
class Storm {
 public:
  bool Tick(float seconds);  // true when a flash begins
  float Brightness() const;  // 0 to 1

 private:
  float next_ = 12, time_ = 10, strength_ = 0;
};

}  // namespace Greenvat::Flat
