/*
 * Registers the component types of the user interface, from rectangles and canvases to text,
 * toggles and input fields, in one call.
 */
#include "engine/core/Type.h"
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

// A type listed here has to be declared by the headers above. RectTransform has no include of its
// own and comes in through others, such as Text.h by way of UiLayout.h.
TYPES {
  Types::Add<RectTransform, Canvas, CanvasScaler, CanvasGroup, CanvasRaycaster, EventSystem, Image, RawImage,
             Text, Mask, RectMask, Shadow, Outline, LayoutElement, HorizontalLayoutGroup, VerticalLayoutGroup,
             GridLayoutGroup, ContentSizeFitter, Selectable, Button, Toggle, ToggleGroup, Slider, Scrollbar,
             ScrollRect, Dropdown, DropdownItem, InputField>();
}

}  // namespace engine
