#include "engine/core/Type.h"
#include "toolkit/pictures/ButtonFeel.h"
#include "toolkit/pictures/LivingPicture.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"

using engine::Types;

namespace Pictures {

TYPES {
  Types::Add<Layout>("Pictures.Layout");
  Types::Add<ButtonFeel>("Pictures.ButtonFeel");
  Types::Add<LivingPicture>("Pictures.LivingPicture");
  Types::Add<PhotoFrame>("Pictures.PhotoFrame");
  Types::Add<Popup>("Pictures.Popup");
}

}  // namespace Pictures
