#pragma once
// What a plant's clips call on their way: its eyes and its mouth play something, it says something, or brings
// out a seed.
#include <string_view>

namespace Greenvat {

class CharacterPlant;

class CharacterEventReceiver {
 public:
  explicit CharacterEventReceiver(CharacterPlant& character) : character_(character) {}
  void Receive(std::string_view event);  // an unknown one does nothing
  void RestFace();                       // as its personality wants it

 private:
  void SeedSpit();
  void SeedFart();
  CharacterPlant& character_;
};

}  // namespace Greenvat
