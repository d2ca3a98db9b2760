#include "app/parentsarea/EraseSavedProgress.h"
#include "app/parentsarea/VornaletProjectContentModel.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::EraseSavedProgressButtonDataProvider>(
      "VornaletBundle.EraseSavedProgressButtonDataProvider");
  Types::Add<VornaletBundle::EraseSavedProgressView>("VornaletBundle.EraseSavedProgressView");
  Types::Add<VornaletBundle::VornaletProjectContentModelDataProvider>(
      "VornaletBundle.VornaletProjectContentModelDataProvider");
}
