#include "engine/core/Type.h"
#include "framework/app/buttons/UIButton.h"

using engine::Types;

TYPES {
  Types::Add<VornaletApp::UIButton>("VornaletApp.UIButton");
  Types::Add<VornaletApp::UIManager>("VornaletApp.UIManager");
  Types::Add<VornaletApp::ReplacementReference>("VornaletApp.ReplacementReference");
}
