#include "engine/core/Type.h"
#include "framework/mirelstore/LocalizedTextComponent.h"
#include "framework/mirelstore/ParentalLockView.h"
#include "framework/mirelstore/RootViewController.h"

using engine::Types;

TYPES {
  Types::Add<MirelStore::BackgroundView>("MirelStore.BackgroundView");
  Types::Add<MirelStore::LocalizedTextComponent>("MirelStore.LocalizedTextComponent");
  Types::Add<MirelStore::ParentalLockView>("MirelStore.ParentalLockView");
  Types::Add<MirelStore::RootViewController>("MirelStore.RootViewController");
}
