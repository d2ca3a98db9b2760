/*
 * Simulates and paints five toys that act on the blob: flame, cold spray, electricity, wheel and
 * test tubes. Press, Drag and Release only note what the finger wants. Run then moves the toy on
 * by one frame, reads the room and the blob from the LabFrame and writes back status, push, sounds
 * and puffs. The paint methods get no frame, so they draw from what Run has stored. Press also
 * tests against places that Run sets, so a station has to run before it can be touched properly.
 */
#include "modules/Periodo/lab/Stations.h"

#include <algorithm>
#include <array>

#include "engine/core/Random.h"

using namespace engine;

namespace Periodo {

namespace {

constexpr Color kMetal{0.55f, 0.62f, 0.75f}, kDark{0.17f, 0.14f, 0.25f}, kWhite{1, 1, 1};

// Every so often while it goes on.
class Beat {
 public:
  // Starts at 0, so the first call is true at once. After that the gap is drawn anew, within 20%
  // of the wanted one: 0.45 gives 0.36 to 0.54 s. It is true at most once a call, and time stands
  // still while nobody calls.
  bool Tick(float seconds, float every) {
    if ((left_ -= seconds) > 0) return false;
    left_ = every * Random::Range(0.8f, 1.2f);
    return true;
  }

 private:
  float left_ = 0;
};

// A knob beside the room: the higher, the more.
class Slider {
 public:
  // A share from 0 to 1.
  float Percent = 0;
  void Place(const Rect& room) { foot_ = {room.XMax() - 1, room.y + 0.9f}; }
  bool Press(Vector2 at) {
    // The touch area reaches 0.9 past both ends: with the foot at 0.9 it goes from 0 to 5.2. A
    // press moves the knob to the finger at once.
    if (std::abs(at.x - foot_.x) > 0.95f || at.y < foot_.y - 0.9f || at.y > foot_.y + kLength + 0.9f)
      return false;
    Drag(at);
    return true;
  }
  // Only the height counts, so the finger may slip off sideways during a drag. At 1.7 above the
  // foot the share is 0.5.
  void Drag(Vector2 to) { Percent = Clamp01((to.y - foot_.y) / kLength); }
  // Measured from the last click, not from the last frame, so slow moves add up until they reach
  // 0.12. A reset of Percent from further up clicks as well.
  bool Clicked() {  // since it was last asked
    if (std::abs(Percent - clicked_) < 0.12f) return false;
    clicked_ = Percent;
    return true;
  }
  void Paint(Painter& painter, const Color& color) const {
    const Vector2 knob = foot_ + Vector2(0, kLength * Percent);
    painter.Line({foot_, foot_ + Vector2(0, kLength)}, 0.62f, {1, 1, 1, 0.55f});
    painter.Line({foot_, foot_ + Vector2(0, kLength)}, 0.3f, Shade(color, 0.6f));
    painter.Line({foot_, knob}, 0.3f, color);
    painter.Spot(knob + Vector2(0, -0.07f), 0.62f, Shade(color, -0.35f));
    painter.Spot(knob, 0.6f, color);
    painter.Spot(knob + Vector2(-0.16f, 0.2f), {0.2f, 0.13f}, {1, 1, 1, 0.6f});
  }

 private:
  static constexpr float kLength = 3.4f;
  Vector2 foot_;
  float clicked_ = 0;
};

class Burner : public Station {
 public:
  bool Press(Vector2 at) override { return slider_.Press(at); }
  void Drag(Vector2 to) override { slider_.Drag(to); }
  void Release() override {}
  // size_ is left alone, so the flame shrinks in the next frames and doesn't vanish at once.
  void Rest() override { slider_.Percent = heat_ = 0; }

  void Run(LabFrame& frame) override {
    static constexpr float kDeadLimit = 0.15f;
    slider_.Place(frame.room);
    if (slider_.Clicked()) frame.sounds.push_back(LabSound::Slider);
    foot_ = {frame.room.Center().x, frame.room.y};
    time_ += frame.seconds;
    const bool burns = slider_.Percent > kDeadLimit;
    // The flame grows at a rate of 5 and dies down at 10. Below the dead limit its goal is 0,
    // though the knob may be a little up.
    size_ = Lerp(size_, burns ? slider_.Percent : 0, (burns ? 5 : 10) * frame.seconds);
    // Reaches 1.6 above the floor without a flame and 4.2 with a full one.
    const bool isIn = std::abs(frame.blob.x - foot_.x) < 2.2f && frame.blob.y - foot_.y < 1.6f + 2.6f * size_;
    // heat_ trails the flame slowly, so a quick pass through it hardly warms the blob.
    heat_ = Lerp(heat_, isIn ? size_ : 0, 0.9f * frame.seconds);
    // Away from the flame the rate is 0: the blob keeps the heat it has, while heat_ itself sinks.
    frame.status.Hotness = MoveTowards(frame.status.Hotness, 100 * heat_, (isIn ? 24 : 0) * frame.seconds);
    frame.isFunny = isIn && heat_ > 0.2f;
    // Cooling down has to go on without a flame, so this comes after it. Only sound and smoke stop
    // here.
    if (!burns) return;
    if (beat_.Tick(frame.seconds, 0.45f)) frame.sounds.push_back(LabSound::Flame);
    if (smoke_.Tick(frame.seconds, 0.2f - 0.12f * size_))
      frame.puffs.Add({foot_ + Vector2(Random::Range(-0.8f, 0.8f), 1 + 2 * size_),
                       {Random::Range(-0.4f, 0.4f), 2},
                       {1, 1, 1, 0.45f},
                       Random::Range(0.1f, 0.28f),
                       1.3f});
  }

  void PaintBehind(Painter& painter) const override {
    Flames(painter, 1, {1, 0.5f, 0.2f, 0.95f}, 0);
    Flames(painter, 0.68f, {1, 0.8f, 0.27f}, 1);
  }
  void PaintBefore(Painter& painter) const override {
    painter.Box({foot_.x - 1.7f, foot_.y - 0.42f, 3.4f, 0.5f}, 0.22f, Shade(kMetal, 0.25f),
                Shade(kMetal, -0.25f));
    for (int i = -3; i <= 3; ++i)
      painter.Spot(foot_ + Vector2(0.42f * static_cast<float>(i), -0.04f), {0.12f, 0.06f}, kDark);
    // The smallest layer is painted here and the two larger ones in PaintBehind, so the blob
    // stands inside the fire.
    Flames(painter, 0.36f, {1, 0.95f, 0.6f, 0.7f}, 2);
    slider_.Paint(painter, {0.95f, 0.42f, 0.25f});
  }

 private:
  void Flames(Painter& painter, float share, const Color& color, int kind) const {
    // Lerp only draws near to 0, so the last rest of a flame is cut off here.
    if (size_ < 0.03f) return;
    for (int i = -2; i <= 2; ++i) {
      // kind shifts the phase, so the three layers don't flicker in step.
      const float index = static_cast<float>(i),
                  flicker = 1 + 0.16f * std::sin(time_ * 13 + index * 2.1f + static_cast<float>(kind));
      // The outer tongues are shorter, with 0.68 of the middle one's height. At full size the
      // middle one is 3.4 high before the flicker.
      const float height = (0.7f + 2.7f * size_) * share * flicker * (1 - 0.16f * std::abs(index)),
                  half = 0.46f * (0.5f + 0.5f * share);
      const Vector2 at = foot_ + Vector2(0.55f * index, 0),
                    tip = at + Vector2(0.14f * std::sin(time_ * 7 + index), height);
      painter.Fill(
          {at + Vector2(-half * 0.6f, 0), at + Vector2(-half, height * 0.24f),
           at + Vector2(-half * 0.55f, height * 0.6f), tip, at + Vector2(half * 0.55f, height * 0.6f),
           at + Vector2(half, height * 0.24f), at + Vector2(half * 0.6f, 0)},
          color, Shade(color, 0.15f));
    }
  }
  Slider slider_;
  Beat beat_, smoke_;
  Vector2 foot_;
  float size_ = 0, heat_ = 0, time_ = 0;
};

class Freezer : public Station {
 public:
  bool Press(Vector2 at) override {
    if (Distance(at, nozzle_) > 1.3f) return false;
    // Keeps the distance between finger and nozzle, so the nozzle doesn't jump to the finger. The
    // target starts at the nozzle, because no drag may have come yet when Run is next called.
    offset_ = nozzle_ - at;
    isOn_ = true;
    target_ = nozzle_;
    return true;
  }
  void Drag(Vector2 to) override { target_ = to + offset_; }
  void Release() override { isOn_ = false; }
  void Rest() override { cold_ = 0; }

  void Run(LabFrame& frame) override {
    static constexpr float kRise = 0.3f, kFall = 0.07f;  // a second
    top_ = {frame.room.Center().x, frame.room.YMax()};
    if (!isOn_) target_ = top_ - Vector2(0, 2.2f);
    // The nozzle is sent to a place at least 2 above the blob and 1 below the ceiling. Under a
    // ceiling at 8, a blob at 6.5 would ask for 8.5; min makes that 7, so the lower bound never
    // passes the upper one.
    target_ = {Clamp(target_.x, frame.room.x + 1, frame.room.XMax() - 1),
               Clamp(target_.y, std::min(frame.blob.y + 2, top_.y - 1), top_.y - 1)};
    nozzle_ += (target_ - nozzle_) * Clamp01((isOn_ ? 12 : 3) * frame.seconds);
    way_ = (frame.blob - nozzle_).Normalized();
    // Full after a good 3 s of spraying and gone after about 14 s without.
    cold_ = Clamp01(cold_ + (isOn_ ? kRise : -kFall) * frame.seconds);
    // With the spray off the rate is 0, so the blob stays as cold as it is although cold_ sinks.
    frame.status.Coldness = MoveTowards(frame.status.Coldness, 100 * cold_, (isOn_ ? 30 : 0) * frame.seconds);
    if (!isOn_) return;
    frame.isFunny = true;
    // About one frame in ten gives a small kick, the others none, so the blob shivers and isn't
    // blown away steadily.
    frame.push = way_ * (Random::Value() < 0.1f ? 1.2f : 0);
    if (beat_.Tick(frame.seconds, 0.3f)) frame.sounds.push_back(LabSound::Snow);
    for (int i = 0; i < 3; ++i)
      frame.puffs.Add({nozzle_ + way_ * 0.7f,
                       way_ * Random::Range(6, 10) + Random::InsideCircle() * 1.8f,
                       {1, 1, 1, 0.9f},
                       Random::Range(0.05f, 0.16f),
                       0.75f,
                       -3});
  }
  void PaintBefore(Painter& painter) const override {
    const Color blue{0.3f, 0.66f, 0.95f};
    std::vector<Vector2> hose;
    for (int i = 0; i <= 8; ++i) {
      float t = static_cast<float>(i) / 8;
      // One whole sine wave bends the hose like an S and is 0 at both ends, so it stays fixed to
      // ceiling and nozzle.
      hose.push_back(Lerp(top_, nozzle_, t) + Vector2(0.3f * std::sin(t * kPi * 2), 0));
    }
    painter.Line(hose, 0.26f, Shade(blue, -0.25f));
    const Vector2 side(-way_.y, way_.x);
    painter.Fill({nozzle_ - side * 0.35f, nozzle_ + side * 0.35f, nozzle_ + way_ * 0.95f + side * 0.62f,
                  nozzle_ + way_ * 0.95f - side * 0.62f},
                 Shade(blue, 0.4f), blue);
    painter.Spot(nozzle_, 0.58f, blue);
    // Three lines through the centre, 60 degrees apart, make six arms.
    for (int i = 0; i < 3; ++i) {  // a snowflake
      Vector2 arm =
          Vector2(std::cos(kPi / 3 * static_cast<float>(i)), std::sin(kPi / 3 * static_cast<float>(i))) *
          0.32f;
      painter.Line({nozzle_ - arm, nozzle_ + arm}, 0.09f, kWhite);
    }
  }

 private:
  Beat beat_;
  Vector2 top_, nozzle_{0, 3}, target_{0, 3}, offset_, way_{0, -1};
  bool isOn_ = false;
  float cold_ = 0;
};

class Oscillator : public Station {
 public:
  bool Press(Vector2 at) override { return slider_.Press(at); }
  void Drag(Vector2 to) override { slider_.Drag(to); }
  void Release() override {}
  // voltage_ then follows the slider down in Run, so the sparks fade out.
  void Rest() override { slider_.Percent = 0; }

  void Run(LabFrame& frame) override {
    slider_.Place(frame.room);
    if (slider_.Clicked()) frame.sounds.push_back(LabSound::Slider);
    room_ = frame.room;
    blob_ = frame.blob;
    voltage_ += (slider_.Percent - voltage_) * 0.1f;
    // A share from 0 to 1, while Hotness, Coldness and Motion are moved towards values of up to
    // 100.
    frame.status.Voltage = voltage_;
    frame.isFunny = voltage_ > kLimit;
    flash_ -= frame.seconds;
    // storm_ counts only from 0.7 upwards. A flash lasts 0.24 s, and struck_ keeps its place for
    // all of that time.
    if (voltage_ >= kStorm && storm_.Tick(frame.seconds, 1.6f)) {
      flash_ = 2 * kFlash;
      struck_ = Random::Range(frame.room.x + 1, frame.room.XMax() - 1);
      frame.sounds.push_back(LabSound::Boom);
    }
    if (voltage_ <= kLimit) return;
    // The gap shrinks from 0.44 s just above the limit to 0.2 s at full voltage.
    if (beat_.Tick(frame.seconds, 0.5f - 0.3f * voltage_)) frame.sounds.push_back(LabSound::Spark);
    // Chance and strength both grow with the voltage, and the added upward part makes the blob
    // hop.
    if (Random::Value() < 0.15f * voltage_)
      frame.push = Random::InsideCircle() * (5 * voltage_) + Vector2(0, 2 * voltage_);
  }
  void PaintBehind(Painter& painter) const override {
    if (flash_ > 0) PaintLightning(painter);
    for (float side : {-1.0f, 1.0f}) {
      const Vector2 tip = Tip(side), foot(tip.x + 0.4f * side, room_.y);
      painter.Line({foot, tip}, 0.22f, kMetal);
      painter.Box({foot.x - 0.6f, foot.y - 0.15f, 1.2f, 0.4f}, 0.15f, Shade(kMetal, -0.3f));
      painter.Spot(tip, 0.42f + 0.08f * voltage_ * std::sin(blob_.x * 9), {0.6f, 0.42f, 0.9f});
      painter.Spot(tip + Vector2(-0.12f, 0.13f), 0.12f, {1, 1, 1, 0.7f});
    }
  }
  void PaintBefore(Painter& painter) const override {
    slider_.Paint(painter, {0.6f, 0.42f, 0.9f});
    if (voltage_ <= kLimit) return;
    for (float side : {-1.0f, 1.0f}) {
      std::vector<Vector2> bolt;
      for (int i = 0; i <= 9; ++i) {
        float t = static_cast<float>(i) / 9;
        // The jitter is drawn anew at each painting, so the bolt crackles. The sine is 0 at both
        // ends, which ties it to the rod's tip and to the blob.
        bolt.push_back(Lerp(Tip(side), blob_, t) +
                       Random::InsideCircle() * (1.3f * voltage_ * std::sin(t * kPi)));
      }
      painter.Line(bolt, 0.16f, {0.85f, 0.7f, 1, 0.55f});
      painter.Line(bolt, 0.06f, kWhite);
    }
  }

 private:
  static constexpr float kLimit = 0.2f;
  static constexpr float kStorm = 0.7f, kFlash = 0.12f;  // seconds; the wall is lit for the first half
  // From the ceiling to the floor.
  void PaintLightning(Painter& painter) const {
    if (flash_ > kFlash) painter.Box(room_, 0, {1, 1, 1, 0.3f});
    std::vector<Vector2> bolt;
    for (int i = 0; i <= 8; ++i)
      bolt.push_back({struck_ + (i % 2 ? 0.5f : -0.3f) * std::sin(struck_ * static_cast<float>(i + 3)),
                      room_.YMax() - room_.height * static_cast<float>(i) / 8});
    painter.Line(bolt, 0.34f, {0.8f, 0.62f, 1, 0.6f});
    painter.Line(bolt, 0.14f, {1, 0.98f, 0.8f});
  }
  Vector2 Tip(float side) const { return {room_.Center().x + 4.2f * side, room_.y + 3.6f}; }
  Slider slider_;
  Beat beat_, storm_;
  float flash_ = 0, struck_ = 0;  // seconds left, and where
  Rect room_;
  Vector2 blob_;
  float voltage_ = 0;
};

class Spinner : public Station {
 public:
  bool IsBehind() const override { return true; }
  bool Press(Vector2 at) override {
    if (Distance(at, hub_) > kRadius + 0.4f) return false;
    // Only the finger's angle is noted; the speed stays, so touching a turning wheel doesn't stop
    // it.
    angle_ = AngleOf(at);
    return true;
  }
  void Drag(Vector2 to) override {
    float angle = AngleOf(to);
    // DeltaAngle takes the short way round, so crossing from 180 to -180 degrees gives no jolt.
    // Turning the finger by 20 degrees adds 0.7 to the speed.
    speed_ = Clamp(speed_ + 0.035f * DeltaAngle(angle_, angle), -kFastest, kFastest);
    angle_ = angle;
  }
  // Nothing to do: the wheel runs on until Run has braked it.
  void Release() override {}
  void Rest() override { speed_ *= 0.2f; }

  void Run(LabFrame& frame) override {
    hub_ = frame.room.Center() + Vector2(0, -0.4f);
    // From its fastest, 22, the wheel needs 20 s to stop.
    speed_ = MoveTowards(speed_, 0, 1.1f * frame.seconds);
    // In radians, as PaintBehind passes it to cos and sin, while angle_ is in degrees.
    turned_ += speed_ * frame.seconds;
    const float share = std::abs(speed_) / kFastest;
    if (share > 0.02f)
      frame.status.Motion = MoveTowards(frame.status.Motion, 100 * share, 30 * frame.seconds);
    frame.isFunny = share > 0.15f;
    if (share < 0.05f) return;
    // It is carried around with the wheel.
    const Vector2 out = frame.blob - hub_;
    // At right angles to the line from the hub, in the direction of the turn, and up to 16 fast.
    const Vector2 around = Vector2(-out.y, out.x).Normalized() * (Sign(speed_) * 16 * share);
    // Draws the blob to a ring 1.7 from the hub: at 2.7 it is pulled in with 6, nearer than 1.7 it
    // is pushed out.
    const Vector2 wanted = around + out.Normalized() * ((1.7f - out.Length()) * 6);
    // Only a part of what is missing to the wanted speed is given in each frame, and a slow wheel
    // grips less.
    frame.push = (wanted - frame.speed) * Clamp01(20 * share * frame.seconds);
    // Time runs slower for the beat when the wheel does: clicks are about 0.12 s apart at full
    // speed and 0.24 s at half.
    if (beat_.Tick(frame.seconds * share, 0.12f)) frame.sounds.push_back(LabSound::Slider);
  }
  void PaintBehind(Painter& painter) const override {
    const Color rim{0.25f, 0.72f, 0.62f};
    painter.Spot(hub_, {kRadius, kRadius}, Shade(rim, -0.25f));
    painter.Spot(hub_, {kRadius - 0.3f, kRadius - 0.3f}, Shade(rim, 0.65f));
    for (int i = 0; i < 6; ++i) {
      float angle = turned_ + kPi / 3 * static_cast<float>(i);
      Vector2 way(std::cos(angle), std::sin(angle));
      painter.Line({hub_ + way * 0.6f, hub_ + way * (kRadius - 0.5f)}, 0.34f,
                   Shade(rim, i % 2 ? 0.35f : 0.1f));
      painter.Spot(hub_ + way * (kRadius - 0.15f), 0.24f, {1, 0.8f, 0.27f});
    }
    painter.Spot(hub_, {0.7f, 0.7f}, rim);
  }

 private:
  static constexpr float kRadius = 3.4f, kFastest = 22;
  float AngleOf(Vector2 at) const { return std::atan2(at.y - hub_.y, at.x - hub_.x) * kRadToDeg; }
  Beat beat_;
  Vector2 hub_;
  float angle_ = 0, speed_ = 0, turned_ = 0;
};

class Mixer : public Station {
 public:
  bool Press(Vector2 at) override {
    // Where two tubes overlap, the one with the lower index is taken.
    for (size_t i = 0; i < tubes_.size(); ++i)
      if (Distance(at, tubes_[i].at) < 1.2f) {
        held_ = static_cast<int>(i);
        offset_ = tubes_[i].at - at;
        target_ = tubes_[i].at;
        return true;
      }
    return false;
  }
  void Drag(Vector2 to) override { target_ = to + offset_; }
  void Release() override { held_ = -1; }
  // Refills the tubes and puts out the fuse, but a held tube stays in the hand.
  void Rest() override {
    for (Tube& tube : tubes_) tube.fill = 1;
    fuse_ = -1;
  }

  void Run(LabFrame& frame) override {
    for (size_t i = 0; i < tubes_.size(); ++i) {
      Tube& tube = tubes_[i];
      const bool isHeld = held_ == static_cast<int>(i);
      // The three homes are at -2.6, 0 and 2.6 from the middle, 1.5 below the ceiling. A tube that
      // is let go glides back there.
      const Vector2 home(frame.room.Center().x + 2.6f * (static_cast<float>(i) - 1),
                         frame.room.YMax() - 1.5f);
      tube.at += ((isHeld ? target_ : home) - tube.at) * Clamp01((isHeld ? 14 : 5) * frame.seconds);
      const Vector2 away = tube.at - frame.blob;
      const bool pours = isHeld && tube.fill > 0 && std::abs(away.x) < 2 && away.y > 0.3f;
      tube.tilt = Lerp(tube.tilt, pours ? 1 : 0, 8 * frame.seconds);
      // Nothing flows before the tube has tilted far enough, nor while it turns back upright.
      if (!pours || tube.tilt < 0.6f) continue;
      // A full tube is empty after about 2.2 s.
      tube.fill = std::max(0.0f, tube.fill - 0.45f * frame.seconds);
      frame.isFunny = true;
      if (beat_.Tick(frame.seconds, 0.16f)) frame.sounds.push_back(LabSound::Pour);
      frame.puffs.Add(
          {tube.Mouth(), {Random::Range(-0.5f, 0.5f), -2}, tube.color, Random::Range(0.1f, 0.2f), 0.6f, -14});
    }
    // Comes after the loop, so it counts what was poured in this frame, too.
    Fizz(frame);
  }
  void PaintBefore(Painter& painter) const override {
    for (const Tube& tube : tubes_) {
      // Tilts clockwise, by up to 1.9 radians, which is about 109 degrees.
      const float angle = -1.9f * tube.tilt;
      auto at = [&](float x, float y) {
        return tube.at +
               Vector2(x * std::cos(angle) - y * std::sin(angle), x * std::sin(angle) + y * std::cos(angle));
      };
      painter.Line({at(0, 0.55f), at(0, -0.55f)}, 1.02f, {1, 1, 1, 0.75f});
      if (tube.fill > 0.02f)
        painter.Line({at(0, 1.05f * tube.fill - 0.55f), at(0, -0.55f)}, 0.8f, tube.color);
      painter.Line({at(-0.5f, 1), at(0.5f, 1)}, 0.2f, Shade(tube.color, -0.3f));
      for (float side : {-1.0f, 1.0f}) painter.Spot(at(0.16f * side, -0.45f), 0.08f, kDark);
      painter.Line({at(-0.1f, -0.68f), at(0, -0.73f), at(0.1f, -0.68f)}, 0.05f, kDark);
    }
  }

 private:
  struct Tube {
    Color color;
    Vector2 at{0, 3};
    float fill = 1, tilt = 0;
    // Where the top is in the tilted pose: the point (0, 1) turned by -1.9 radians is at about
    // (0.95, -0.32). It doesn't follow the tilt.
    Vector2 Mouth() const { return at + Vector2(0.9f, -0.3f); }
  };
  // Two colours on one blob don't stay calm for long.
  void Fizz(LabFrame& frame) {
    // A tube counts once a quarter is gone, after a little over half a second of pouring.
    static constexpr float kPoured = 0.75f, kFuse = 2;
    const auto poured =
        std::count_if(tubes_.begin(), tubes_.end(), [](const Tube& tube) { return tube.fill < kPoured; });
    // Below 0 means that no fuse burns. A burning one is not set again by the third tube.
    if (fuse_ < 0 && poured >= 2) fuse_ = kFuse;
    if (fuse_ < 0) return;
    fuse_ -= frame.seconds;
    // The shaking grows from 0 to 2.5 while the fuse burns down; with 1 s left it is 1.25.
    frame.push = Random::InsideCircle() * (2.5f * (1 - fuse_ / kFuse));
    const Color& color = tubes_[static_cast<size_t>(Random::Range(0, 3))].color;
    frame.puffs.Add({frame.blob + Random::InsideCircle() * 1.2f, Random::InsideCircle() * 2 + Vector2(0, 3),
                     color, Random::Range(0.1f, 0.3f), 0.8f});
    if (fuse_ >= 0) return;
    frame.isMixed = true;
    // Replaces the shaking that was set above with one big throw upwards.
    frame.push = {Random::Range(-4.0f, 4.0f), 14};
    frame.sounds.push_back(LabSound::Boom);
    // Has to come last: with two tubes still counted as poured, the next frame would light the
    // fuse again.
    Rest();
  }
  std::array<Tube, 3> tubes_{{{{0.96f, 0.36f, 0.4f}}, {{0.3f, 0.62f, 0.95f}}, {{1, 0.8f, 0.27f}}}};
  Beat beat_;
  int held_ = -1;
  Vector2 offset_, target_;
  float fuse_ = -1;
};

}  // namespace

// The name has to match exactly, capitals included. For an unknown one the result is null, which
// the caller has to check; otherwise the caller owns the station.
std::unique_ptr<Station> Station::Make(const std::string& name) {
  if (name == "Burner") return std::make_unique<Burner>();
  if (name == "Freezer") return std::make_unique<Freezer>();
  if (name == "Mixer") return std::make_unique<Mixer>();
  if (name == "Oscillator") return std::make_unique<Oscillator>();
  if (name == "Spinner") return std::make_unique<Spinner>();
  return nullptr;
}

}  // namespace Periodo
