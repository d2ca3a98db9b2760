#include "app/parentsarea/ContentDownloadListModule.h"
#include "app/parentsarea/EraseSavedProgress.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES {
  Types::Add<VornaletBundle::ContentDownloadListModule>("VornaletBundle.ContentDownloadListModule");
  Types::Add<VornaletBundle::EraseSavedProgressButtonDataProvider>(
      "VornaletBundle.EraseSavedProgressButtonDataProvider");
  Types::Add<VornaletBundle::EraseSavedProgressView>("VornaletBundle.EraseSavedProgressView");
  Types::Add<VornaletBundle::ContentDownloadViewElement>("VornaletBundle.ContentDownloadViewElement");
}
