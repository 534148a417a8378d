#pragma once

namespace engine::Program {

// The first step opens scene number 0, unless another scene is named.
void Start(const std::string& contentFolder, const std::string& saveFolder, const std::string& firstScene = "");
void Step(double seconds);         // one frame, without a window and without waiting
void Run(Action afterFrame = {});  // opens the window and steps in real time until Quit
void End();    // call it after the last frame; then everything saved is on the disk, and all is freed
void Quit();   // ends the program after the current frame, including its end-of-frame waits
void Reset();  // resets everything but preferences and files; within a frame, at its end
bool IsQuitting();
extern Event<bool> OnPaused, OnFocused;
extern Event<> OnQuit;

}  // namespace engine::Program

// The steps of a frame that are defined in other folders, in their order. Only Program::Step calls them.
namespace engine::FrameSteps {

void TakeInput();        // world: turns touches into events of widgets and objects
void RunPosted();        // core: runs calls posted by workers and services, and announces answers
void FinishLoads();      // scene: Created, Enabled
void StepTweens();       // view
void ResumeRoutines();   // core
void FillLists();        // binding: cells of changed lists
void LayOut();           // canvas
void Draw();             // view: only with a window
void WakeAtFrameEnd();   // core
void SavePreferences();  // device: writes the changes of this frame

}  // namespace engine::FrameSteps
