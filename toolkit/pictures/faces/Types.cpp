#include "engine/core/Type.h"
#include "toolkit/pictures/faces/FaceSheet.h"

TYPES { engine::Types::Add<Pictures::FaceSheet>("Pictures.FaceSheet"); }
