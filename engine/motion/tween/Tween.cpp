/*
 * Forwards the calls of a handle to the shared `TweenRun` that does the work. Copies of a handle
 * share one run, so a change made through one affects the others. Setters and controls go through
 * `ControlledRun`, which gives null for an empty handle or a part of a sequence, while the queries
 * read `_run` directly.
 */
#include "engine/motion/tween/Tween.h"

#include "engine/motion/tween/TweenRun.h"

namespace engine {

Tween::Tween(std::shared_ptr<TweenRun> run) : _run(std::move(run)) {
    // The run must already be owned by a `shared_ptr`, because `Play` calls `shared_from_this`.
    // Settings may still follow, since the run reads them whenever it moves.
    _run->Play();
}

Tween::operator bool() const {
    return _run && _run->IsAlive();
}

bool Tween::IsPlaying() const {
    return *this && _run->IsPlaying();
}

float Tween::Duration() const {
    return _run ? _run->TotalDuration() : 0;
}

Tween& Tween::SetEase(Easing ease) {
    if (const auto run = ControlledRun()) run->ease = std::move(ease);
    return *this;
}

Tween& Tween::SetDelay(float seconds) {
    if (const auto run = ControlledRun()) run->delay = seconds;
    return *this;
}

Tween& Tween::SetLoops(int loops) {
    if (const auto run = ControlledRun()) run->loops = loops;
    return *this;
}

Tween& Tween::SetYoyo(int loops) {
    if (const auto run = ControlledRun()) run->isYoyo = true;
    return SetLoops(loops);
}

Tween& Tween::SetRealTime(bool isRealTime) {
    if (const auto run = ControlledRun()) run->isRealTime = isRealTime;
    return *this;
}

Tween& Tween::SetKept(bool isKept) {
    if (const auto run = ControlledRun()) run->isKept = isKept;
    return *this;
}

Tween& Tween::OnUpdate(Object* owner, std::function<void()> call) {
    // `hasOwner` records that an owner was given. Without it, a destroyed owner would look like
    // none, and the function would still be called.
    if (const auto run = ControlledRun()) run->onUpdate = {owner, owner != nullptr, std::move(call)};
    return *this;
}

Tween& Tween::OnComplete(Object* owner, std::function<void()> call) {
    if (const auto run = ControlledRun()) run->onComplete = {owner, owner != nullptr, std::move(call)};
    return *this;
}

Tween& Tween::OnKill(Object* owner, std::function<void()> call) {
    if (const auto run = ControlledRun()) run->onKill = {owner, owner != nullptr, std::move(call)};
    return *this;
}

void Tween::Play() {
    if (const auto run = ControlledRun()) run->Play();
}

void Tween::Pause() {
    if (const auto run = ControlledRun()) run->Pause();
}

void Tween::Restart() {
    if (const auto run = ControlledRun()) run->Restart();
}

void Tween::Complete() {
    if (const auto run = ControlledRun()) run->Complete();
}

void Tween::Kill() {
    if (const auto run = ControlledRun()) run->Kill();
}

std::shared_ptr<TweenRun> Tween::ControlledRun() const {
    return _run && !_run->isPart ? _run : nullptr;
}

}  // namespace engine
