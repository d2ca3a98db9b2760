#pragma once
// Plays a video into a texture. Its sound goes straight into the mix.
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoFit.h"
#include "engine/video/VideoStream.h"

namespace engine {

class Material;
class Voice;

class VideoPlayer : public Component {
 public:
  VideoPlayer();
  ~VideoPlayer() override;
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;   // plays when it is to play on start, or goes on
  void OnDisable() override;  // stands still
  void OnFrame() override;

  // A clip, or a file on the disk; the last one set counts.
  const Ref<VideoClip>& Clip() const { return m_Clip; }
  void SetClip(Ref<VideoClip> clip);
  const std::string& File() const { return m_File; }
  void SetFile(const std::string& path);
  void SetPlayOnStart(bool play) { m_PlayOnStart = play; }
  bool Loop() const { return m_Loop; }
  void SetLoop(bool loop);

  // The pictures fill the target, whatever its size. Without one they are shown by Picture() in their real
  // size.
  const Ref<RenderTexture>& Target() const { return target_; }
  void SetTarget(Ref<RenderTexture> target);
  VideoFit Fit() const { return m_Fit; }
  void SetFit(VideoFit fit);
  const Ref<Texture>& Picture() const { return picture_; }

  // Opens the video and decodes its first picture beside the frames, then raises the event. Play() does so
  // itself.
  void Prepare();
  bool IsPrepared() const { return prepared_; }
  void Play();
  void Pause();
  void Stop();  // back to the start, not prepared
  bool IsPlaying() const { return playing_; }

  int64_t Frame() const { return frame_; }  // that is shown; before it is prepared, the one it starts with
  void SetFrame(int64_t frame);
  double Time() const;  // seconds
  // Of the prepared video.
  int Width() const { return form_.width; }
  int Height() const { return form_.height; }
  int64_t FrameCount() const { return form_.frames; }
  float FrameRate() const { return static_cast<float>(form_.frameRate); }
  int AudioTracks() const { return form_.channels > 0; }
  void SetMute(bool mute) { m_Mute = mute; }

  Event<VideoPlayer*> OnPrepared;
  Event<VideoPlayer*> OnEnd;                        // each time round, when it loops
  Event<VideoPlayer*, const std::string&> OnError;  // what is wrong; also in the log

  // Each frame waits for its picture, so that every run shows the same. Otherwise a late one is left out.
  static void SetExact(bool exact);

 private:
  void Open(int64_t frame);
  void Close();
  void Advance();
  void Fail(const std::string& error);
  void Show(VideoPicture&& picture);
  void UpdateSound();
  void FillTarget();

  Ref<VideoClip> m_Clip;
  std::string m_File;
  bool m_PlayOnStart = true, m_Loop = false, m_Mute = false;
  VideoFit m_Fit = VideoFit::kStretch;

  Ref<RenderTexture> target_;
  Ref<Texture> picture_;
  Ref<Material> material_;
  std::unique_ptr<VideoStream> stream_;
  std::shared_ptr<Voice> voice_;
  VideoForm form_;
  int64_t frame_ = 0;
  double time_ = 0;  // of the stream
  int turn_ = 0;
  bool prepared_ = false, playing_ = false, shown_ = false;
};

}  // namespace engine
