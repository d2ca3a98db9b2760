#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace synth {

class Instrument {
 public:
  virtual ~Instrument() = default;

  // `force` 0 to 1 is how hard the note is played; `seed` varies the noise in it.
  virtual std::vector<float> Play(float pitch, float length, float force, uint32_t seed) const = 0;

  float room = 1;    // how much of it the room gives back
  float beat = 0;    // the pitch of a plain hit "x" (percussion only)
  int takes = 3;     // how many different recordings of a note there are
  bool wide = true;  // heard from one side, and an echo of it from the other
};

// None if there is no instrument of that name.
const Instrument* FindInstrument(const std::string& name);
std::string InstrumentNames();

}  // namespace synth
