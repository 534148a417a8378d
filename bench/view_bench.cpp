/*
 * Compares the first picture of a long, newly changed text with later pictures of the same text.
 */
#include "bench/measure.h"
#include "engine/view/memory_target.h"
#include "engine/view/stage.h"

namespace {

void LongText(benchmark::State& state) {
  Program::Start(CONTENT_FOLDER, std::filesystem::temp_directory_path() / "mugwell-bench");
  auto& label = SceneObject::Create("Canvas").Add<Canvas>().Object().Add<Label>();
  Stage stage;
  MemoryTarget target;
  auto paint = [&] {
    target.Begin(540, 960);
    stage.Paint(target);
  };
  double first = 0, later = 0;
  for (auto _ : state) {
    label.Text += "A warm lamp hangs in the rain, and whoever comes in smells coffee. ";
    // The 2,000 caps the growth: from an empty label, 67 characters double five times to 2,144,
    // and the sixth pass makes 4,144.
    for (int i = 0; i < 6; i++) label.Text += label.Text.substr(0, 2000);
    first += SecondsOf(1, paint);
    later += SecondsOf(20, paint) / 20;
  }
  Figure::AtMost(state, "of the first picture's time", later / first, 0.3);
  Program::Reset();
}
BENCHMARK(LongText)->Iterations(3);

}  // namespace
