/*
 * Registers the types of Pictures with the engine, each under a fixed name that begins with the
 * namespace. They are added when AddPictureTypes is called.
 */
#include "toolkit/pictures/AddPictureTypes.h"

#include "toolkit/pictures/ButtonFeel.h"
#include "toolkit/pictures/LivingPicture.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"

namespace Pictures {

void AddPictureTypes() {
  engine::Types::Add<Layout>("Pictures.Layout");
  engine::Types::Add<ButtonFeel>("Pictures.ButtonFeel");
  engine::Types::Add<LivingPicture>("Pictures.LivingPicture");
  engine::Types::Add<PhotoFrame>("Pictures.PhotoFrame");
  engine::Types::Add<Popup>("Pictures.Popup");
}

}  // namespace Pictures
