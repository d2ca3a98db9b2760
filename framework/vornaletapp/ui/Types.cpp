/*
 * Registers the app's button, its manager and ReplacementReference under their full names.
 */
#include "engine/core/Type.h"
#include "framework/vornaletapp/ui/UIButton.h"

using engine::Types;

TYPES {
  Types::Add<VornaletApp::UIButton>("VornaletApp.UIButton");
  Types::Add<VornaletApp::UIManager>("VornaletApp.UIManager");
  Types::Add<VornaletApp::ReplacementReference>("VornaletApp.ReplacementReference");
}
