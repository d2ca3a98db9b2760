#include "app/store/ErrorDownloadingView.h"
#include "engine/core/Type.h"

using engine::Types;

TYPES { Types::Add<VornaletBundle::ErrorDownloadingView>("VornaletBundle.ErrorDownloadingView"); }
