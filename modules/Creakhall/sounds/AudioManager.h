#pragma once
#include "toolkit/sound/AudioManager.h"

namespace Creakhall {
using Toolkit::AudioManager;
}
