#pragma once

namespace engine::Program {

// The first step opens the scene with the number 0, unless another one is named.
void Start(const std::string& contentFolder, const std::string& saveFolder, const std::string& firstScene = "");
void Step(double seconds);         // one frame, without a window and without waiting
void Run(Action afterFrame = {});  // opens the window and steps in real time until Quit
void End();                        // after the last frame: what was saved is on the disk, nothing is left
void Quit();                       // after the running frame, end-of-frame waits included
void Reset();  // everything but preferences and files begins anew; inside a frame it waits for its end
bool IsQuitting();
extern Event<bool> OnPaused, OnFocused;
extern Event<> OnQuit;

}  // namespace engine::Program

// The steps of a frame that other folders take part in, in their order. Program::Step alone calls them.
namespace engine::FrameSteps {

void TakeInput();        // world: touches become the widgets' and the pickers' events
void RunPosted();        // core: calls posted by workers and services, told answers
void FinishLoads();      // scene: Created, Enabled
void StepTweens();       // view
void ResumeRoutines();   // core
void FillLists();        // binding: cells of changed lists
void LayOut();           // canvas
void Draw();             // view: only with a window
void WakeAtFrameEnd();   // core
void SavePreferences();  // device: what this frame changed

}  // namespace engine::FrameSteps
