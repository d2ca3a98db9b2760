/*
 * Registers the component classes of the canvas in one call, each under a name written out as a
 * string: first the canvas with its placement and input, then graphics and masks, then layout,
 * then controls. Nothing here runs by itself, so AddUiTypes() has to be called before content that
 * uses these classes is read.
 */
#include "engine/ui/AddUiTypes.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Shadow.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace engine {

void AddUiTypes() {
  Types::Add<RectTransform>("RectTransform");
  Types::Add<Canvas>("Canvas");
  Types::Add<CanvasScaler>("CanvasScaler");
  Types::Add<CanvasGroup>("CanvasGroup");
  Types::Add<CanvasRaycaster>("CanvasRaycaster");
  Types::Add<EventSystem>("EventSystem");

  Types::Add<Image>("Image");
  Types::Add<RawImage>("RawImage");
  // The text on a canvas; TextMesh, the one in the world, is registered in engine/text.
  Types::Add<Text>("Text");
  Types::Add<Mask>("Mask");
  Types::Add<RectMask>("RectMask");
  Types::Add<Shadow>("Shadow");
  Types::Add<Outline>("Outline");

  Types::Add<LayoutElement>("LayoutElement");
  Types::Add<HorizontalLayoutGroup>("HorizontalLayoutGroup");
  Types::Add<VerticalLayoutGroup>("VerticalLayoutGroup");
  Types::Add<GridLayoutGroup>("GridLayoutGroup");
  Types::Add<ContentSizeFitter>("ContentSizeFitter");

  // The base of Button, registered in its own right as well, so content can name it directly.
  Types::Add<Selectable>("Selectable");
  Types::Add<Button>("Button");
  Types::Add<Toggle>("Toggle");
  Types::Add<ToggleGroup>("ToggleGroup");
  Types::Add<Slider>("Slider");
  Types::Add<Scrollbar>("Scrollbar");
  Types::Add<ScrollRect>("ScrollRect");
  Types::Add<Dropdown>("Dropdown");
  Types::Add<DropdownItem>("DropdownItem");
  Types::Add<InputField>("InputField");
}

}  // namespace engine
