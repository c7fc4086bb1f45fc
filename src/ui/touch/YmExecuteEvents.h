#pragma once
#include "engine/input/Events.h"

// Hears of every press on its node or inside it, just before whoever takes the press.
struct YmIPointerDownHandler {
    virtual void OnPointerDown(PointerEvent&) = 0;
};

// The game's table of event functions: YmExecuteEvents::Execute(node, event, YmExecuteEvents::pointerDownHandler).
struct YmExecuteEvents : Events {
    static constexpr auto pointerMoveHandler = &PointerMoveHandler::OnPointerMove;
    static constexpr auto pointerEnterHandler = &PointerEnterHandler::OnPointerEnter;
    static constexpr auto pointerExitHandler = &PointerExitHandler::OnPointerExit;
    static constexpr auto pointerDownHandler = &PointerDownHandler::OnPointerDown;
    static constexpr auto pointerUpHandler = &PointerUpHandler::OnPointerUp;
    static constexpr auto pointerClickHandler = &PointerClickHandler::OnPointerClick;
    static constexpr auto initializePotentialDrag = &PotentialDragHandler::OnPotentialDrag;
    static constexpr auto beginDragHandler = &BeginDragHandler::OnBeginDrag;
    static constexpr auto dragHandler = &DragHandler::OnDrag;
    static constexpr auto endDragHandler = &EndDragHandler::OnEndDrag;
    static constexpr auto dropHandler = &DropHandler::OnDrop;
    static constexpr auto scrollHandler = &ScrollHandler::OnScroll;
    static constexpr auto updateSelectedHandler = &UpdateSelectedHandler::OnUpdateSelected;
    static constexpr auto selectHandler = &SelectHandler::OnSelect;
    static constexpr auto deselectHandler = &DeselectHandler::OnDeselect;
    static constexpr auto moveHandler = &MoveHandler::OnMove;
    static constexpr auto submitHandler = &SubmitHandler::OnSubmit;
    static constexpr auto cancelHandler = &CancelHandler::OnCancel;
    static constexpr auto ymPointerDownHandler = &YmIPointerDownHandler::OnPointerDown;
};
