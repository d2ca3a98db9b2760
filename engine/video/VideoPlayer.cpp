/*
 * Runs a video stream against a clock, shows the picture that is due and keeps a voice in the mix
 * in step. Play, Prepare and SetFrame can lead to Open, which builds the stream; OnFrame waits
 * until that is ready, raises OnPrepared, moves the time on, takes a picture and updates the
 * sound. Show puts the pixels into picture_, and FillTarget draws that into the target if there is
 * one. Event handlers may call back into the player, so OnFrame checks stream_ again after them.
 */
#include "engine/video/VideoPlayer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundMix.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/Graphics.h"

namespace engine {

static bool exact = true;

void VideoPlayer::SetExact(bool isExact) { exact = isExact; }

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() { Close(); }

void VideoPlayer::Fields(FieldVisitor& f) {
  Component::Fields(f);
  f("m_Clip", m_Clip);
  f("m_File", m_File);
  f("m_PlayOnStart", m_PlayOnStart);
  f("m_Loop", m_Loop);
  f("m_Mute", m_Mute);
  f("m_Fit", m_Fit);
  f.Operation("Play", this, &VideoPlayer::Play);
  f.Operation("Pause", this, &VideoPlayer::Pause);
  f.Operation("Stop", this, &VideoPlayer::Stop);
}

void VideoPlayer::OnEnable() {
  if (m_PlayOnStart) Play();
}
void VideoPlayer::OnDisable() {
  // playing_ is left as it is, so the next UpdateSound() releases the voice if the video was
  // playing.
  if (voice_) voice_->wanted.held = true;
}

// --- What it plays

void VideoPlayer::SetClip(Ref<VideoClip> clip) {
  if (clip == m_Clip && m_File.empty()) return;
  Stop();
  m_Clip = std::move(clip);
  m_File.clear();
}

void VideoPlayer::SetFile(const std::string& path) {
  Stop();
  m_Clip = nullptr;
  m_File = path;
}

void VideoPlayer::SetLoop(bool loop) {
  m_Loop = loop;
  if (stream_) stream_->SetLoop(loop);
}
void VideoPlayer::SetFit(VideoFit fit) {
  m_Fit = fit;
  FillTarget();
}
void VideoPlayer::SetTarget(Ref<RenderTexture> target) {
  target_ = std::move(target);
  FillTarget();
}

void VideoPlayer::FillTarget() {
  if (!target_ || !picture_) return;
  if (!material_) material_ = MakeAsset<Material>("Copy");
  material_->SetMainTexture(picture_);
  auto width = static_cast<float>(target_->Width()), height = static_cast<float>(target_->Height());
  float shape = static_cast<float>(picture_->Width()) / static_cast<float>(picture_->Height());
  // The picture keeps its shape along the side that isn't fitted. A 400 by 300 picture in a 1600
  // by 900 target becomes 1200 by 900 with kHeight, leaving 200 on either side, and 1600 by 1200
  // with kWidth, losing 150 at top and bottom.
  Vector2 size(m_Fit == VideoFit::kHeight ? height * shape : width,
               m_Fit == VideoFit::kWidth ? width / shape : height);
  target_->Clear({0, 0, 0, 1});
  Graphics::BeginTarget(target_);
  Graphics::DrawNowInPixels(
      Mesh::Quad(size.x, size.y, {0.5f - width / size.x / 2, 0.5f - height / size.y / 2}), material_);
  Graphics::EndTarget();
}

// --- Playing

void VideoPlayer::Open(int64_t frame) {
  Close();
  frame_ = frame;
  if (m_Clip || !m_File.empty())
    stream_ = std::make_unique<VideoStream>(m_Clip ? m_Clip->File() : nullptr, m_File, frame, m_Loop);
}

// prepared_, form_ and the last picture stay, so opening again for a seek or a loop doesn't raise
// OnPrepared a second time. Stop() is what clears the flag.
void VideoPlayer::Close() {
  if (voice_) voice_->wanted.stopped = true;
  voice_ = nullptr;
  stream_ = nullptr;
  time_ = 0;
  turn_ = 0;
  shown_ = false;
}

void VideoPlayer::Prepare() {
  if (!stream_ && !prepared_) Open(frame_);
}

void VideoPlayer::Play() {
  // No stream but still prepared means that it has ended; not prepared means that frame_ holds the
  // wanted start.
  if (!stream_) Open(prepared_ ? 0 : frame_);  // one that has ended starts again
  playing_ = stream_ != nullptr;
}

void VideoPlayer::Pause() { playing_ = false; }

void VideoPlayer::Stop() {
  Close();
  prepared_ = playing_ = false;
  frame_ = 0;
}

void VideoPlayer::SetFrame(int64_t frame) {
  frame = std::max<int64_t>(0, frame);
  // A video that is open or has ended is opened anew at this frame. Otherwise the number waits for
  // Play() or Prepare().
  if (stream_ || prepared_)
    Open(frame);
  else
    frame_ = frame;
}
double VideoPlayer::Time() const {
  return form_.frameRate > 0 ? static_cast<double>(frame_) / form_.frameRate : 0;
}

void VideoPlayer::OnFrame() {
  if (!stream_ || !stream_->IsReady(exact)) return;
  if (std::string error = stream_->Error(); !error.empty()) return Fail(error);
  if (!prepared_) {
    form_ = stream_->Form();
    prepared_ = true;
    OnPrepared(this);
    if (!stream_) return;  // a handler stopped it
  }
  // The first picture is shown even while paused, and the clock doesn't move for it, so it is
  // taken at time 0.
  bool first = !std::exchange(shown_, true);
  if (!playing_ && !first) return UpdateSound();
  if (playing_ && !first) Advance();
  if (auto shown = stream_->Take(time_, exact)) {
    Show(std::move(shown->picture));
    // The turn changes when the stream itself has gone round, which raises OnEnd without opening
    // it again.
    int before = std::exchange(turn_, shown->turn);
    if (turn_ != before) OnEnd(this);
  }
  UpdateSound();
  if (!stream_ || !stream_->IsOver(time_)) return;
  // Closing comes before the event, so a handler that calls Play() finds the player ready to start
  // over.
  Close();
  if (m_Loop)
    Open(0);  // it was told so after its last picture was decoded
  else
    playing_ = false;
  OnEnd(this);
}

// Pictures follow the frames, and the sound when that is elsewhere.
void VideoPlayer::Advance() {
  time_ += Time::UnscaledDeltaTime();
  if (!voice_ || exact) return;
  double heard = static_cast<double>(voice_->Last().frame) / voice_->Source().rate;
  // Small gaps are left alone so that the clock runs evenly. With 2 seconds heard, a time of 2.03
  // stays and one of 2.1 goes back to 2.
  if (std::fabs(heard - time_) > 0.05) time_ = heard;
}

void VideoPlayer::UpdateSound() {
  if (!voice_ && playing_ && stream_ && stream_->Sound()) {
    // The voice starts at the stream's present time: 1.5 seconds at a rate of 48000 is sample
    // 72000.
    voice_ = std::make_shared<Voice>(stream_->Sound(), std::llround(time_ * stream_->Sound()->rate));
    TheMix().Add(voice_);
  }
  if (!voice_) return;
  voice_->wanted.left = voice_->wanted.right = m_Mute ? 0 : 1;
  voice_->wanted.held = !playing_;
}

void VideoPlayer::Show(VideoPicture&& picture) {
  frame_ = picture.frame;
  // The texture is used again while the size stays the same, so holders of Picture() keep seeing
  // new pictures.
  if (!picture_ || picture_->Width() != form_.width || picture_->Height() != form_.height)
    picture_ = MakeAsset<Texture>(form_.width, form_.height);
  picture_->EditPixels() = std::move(picture.pixels);
  picture_->Apply();
  FillTarget();
}

void VideoPlayer::Fail(const std::string& error) {
  // Stops first, so a handler of OnError finds the player closed and may set another video.
  Stop();
  Log::Error((m_File.empty() ? "" : m_File + ": ") + error, this);
  OnError(this, error);
}

}  // namespace engine
