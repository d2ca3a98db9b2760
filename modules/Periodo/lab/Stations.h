#pragma once
// What stands in the lab to change a blob. One of them at a time.
#include <memory>
#include <string>

#include "modules/Periodo/elements/Elements.h"
#include "modules/Periodo/view/Puffs.h"

namespace Periodo {

enum class LabSound : size_t {
  Grab,
  Throw,
  Land,
  Evolve,
  Fanfare,
  Tool,
  Slider,
  Flame,
  Snow,
  Spark,
  Pour,
  Boom,
  Curtain,
  Freeze,
  IceCrack,
  IceBreak,
  ToyPick
};

// What a station finds in a frame, and what it does.
struct LabFrame {
  Rect room;
  Vector2 blob, speed;  // where it is and how it moves
  float seconds = 0;
  BlobStatusData& status;
  Puffs& puffs;
  Vector2 push;          // on the blob, as speed
  bool isMixed = false;  // the blob gets what mixing leads to
  bool isFunny = false;  // it tickles, or feels good
  std::vector<LabSound> sounds;
};

class Station {
 public:
  virtual ~Station() = default;
  static std::unique_ptr<Station> Make(
      const std::string& name);  // "Burner", "Freezer", "Mixer", "Oscillator", "Spinner"; else none

  virtual bool IsBehind() const { return false; }  // the blob: a finger finds that first
  virtual bool Press(Vector2 at) = 0;              // true: the finger holds something here
  virtual void Drag(Vector2 to) = 0;
  virtual void Release() = 0;
  virtual void Run(LabFrame& frame) = 0;
  virtual void PaintBehind(Painter&) const {}  // the blob
  virtual void PaintBefore(Painter&) const {}
  virtual void Rest() {}  // the blob has just changed: all begins anew
};

}  // namespace Periodo
