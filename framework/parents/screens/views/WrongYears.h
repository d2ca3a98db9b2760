#pragma once
// Who guesses at the gate has to wait: a minute after three wrong years, then two, four, up to an hour. Ending
// the app doesn't help; a right year does.
#include <cstdint>

namespace MirelStore {

class WrongYears {
 public:
  static void Add();
  static void Forget();
  static int SecondsToWait();  // 0: the gate takes answers
};

}  // namespace MirelStore
