#include "toolkit/pictures/AddPictureTypes.h"

#include "toolkit/pictures/LivingPicture.h"

namespace Pictures {

void AddPictureTypes() {
  engine::Types::Add<Layout>("Pictures.Layout");
  engine::Types::Add<LivingPicture>("Pictures.LivingPicture");
}

}  // namespace Pictures
