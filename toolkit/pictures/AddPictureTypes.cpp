#include "toolkit/pictures/AddPictureTypes.h"

#include "toolkit/pictures/ButtonFeel.h"
#include "toolkit/pictures/LivingPicture.h"

namespace Pictures {

void AddPictureTypes() {
  engine::Types::Add<Layout>("Pictures.Layout");
  engine::Types::Add<ButtonFeel>("Pictures.ButtonFeel");
  engine::Types::Add<LivingPicture>("Pictures.LivingPicture");
}

}  // namespace Pictures
