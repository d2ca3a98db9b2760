/*
 * Turns a station's track events into changes of the view, sent to the rest of the ride as
 * messages. The StopAtTime listener stands only from Arriving to Departing, so a station answers a
 * stop request in that span alone.
 */
#include "modules/Tracklet/stations/StationController.h"

#include "engine/render/Camera.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"

using namespace engine;

namespace Tracklet {

void StationController::Fields(FieldVisitor& f) {
  f("m_StationCamera", m_StationCamera), f("m_LookAt", m_LookAt);
}
void StationController::OnCreate() { lookAtTarget = Utils::Find(m_LookAt); }

void StationController::OnFrame() {
  if (m_StationCamera && lookAtTarget) m_StationCamera->Owner().LookAt(lookAtTarget->Position());
}

void StationController::Arriving() {
  Messenger<float>::addListener(MessageType::StopAtTime, {this, &StationController::OnStopAtTime});
}

void StationController::OnStopAtTime(float) {
  Messenger<bool>::postMessage(MessageType::ShowCameraButton, false);
  Messenger<bool>::postMessage(MessageType::ShowSpeedLever, false);
  // A station without a camera of its own leaves the view as it is, here and in Departing.
  if (m_StationCamera)
    Messenger<Ref<Camera>, bool>::postMessage(MessageType::SetFixedCamera, m_StationCamera, true);
}

void StationController::Stopped() {
  TrainStopped();
  Messenger<bool>::postMessage(MessageType::ShowCameraButton, true);
}

// Also when the train was asked to stop and went through.
void StationController::Departing() {
  TrainLeaves();
  Messenger<bool>::postMessage(MessageType::ShowSpeedLever, true);
  // After a halt, Stopped has already done this; when the train went through, the button is still
  // hidden.
  Messenger<bool>::postMessage(MessageType::ShowCameraButton, true);
  Messenger<float>::removeListener(MessageType::StopAtTime, {this, &StationController::OnStopAtTime});
  if (m_StationCamera) Messenger<Ref<Camera>, bool>::postMessage(MessageType::SetFixedCamera, nullptr, false);
}

}  // namespace Tracklet
