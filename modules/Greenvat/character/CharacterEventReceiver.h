#pragma once
// What a plant's clips call on their way: its eyes and its mouth play something, it says something, or brings
// out a seed. It stands on the object that the clips move.
#include <string_view>
#include <utility>

#include "engine/scene/Component.h"

namespace Greenvat {

class CharacterFigure;
class CharacterPlant;

class CharacterEventReceiver : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Receive(std::string_view event);  // an unknown one does nothing
  void RestFace();                       // as its personality wants it
  CharacterFigure* figure = nullptr;
  CharacterPlant* character = nullptr;  // none: it is only looked at

 private:
  template <size_t I>
  void OnFace();
  template <size_t... I>
  void AddFaces(engine::FieldVisitor& f, std::index_sequence<I...>);
  void OnVoice(int audioID);
  void OnDanceStep();  // a dance has steps, too
  void SeedSpit();
  void SeedFart();
};

}  // namespace Greenvat
