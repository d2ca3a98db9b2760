#pragma once
// For films about the restaurant: guests or food alone before green, and guests who react as it is wished.
namespace Rollmira::Marketing {

enum class Chroma { None, Character, Food };

void SetRenderChroma(Chroma chromaValue);
void TriggerAnimation();  // of the guest who is there
void TriggerPlateReaction();
void DrawPanel();  // on the developers' page

}  // namespace Rollmira::Marketing
