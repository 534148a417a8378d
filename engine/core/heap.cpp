#include "engine/core/heap.h"

#include <malloc.h>
#include <sys/mman.h>

namespace engine {
namespace {

constexpr size_t Megabyte = 1 << 20;

// The game fills up to 50 megabytes at the start, and more with each new window. Getting them from the system in small
// pages would take as long as reading all content, and delay the windows.
void ReserveLargePages() {
  constexpr size_t reserve = 64 * Megabyte, largePage = 2 * Megabyte;
  mallopt(M_MMAP_THRESHOLD, reserve + largePage);  // so that it comes from the heap,
  mallopt(M_TRIM_THRESHOLD, reserve + largePage);  // and stays there
  void* block = std::malloc(reserve);
  void* first = block;
  size_t room = reserve;
  if (block && std::align(largePage, largePage, first, room)) madvise(first, room, MADV_HUGEPAGE);
  std::free(block);
}

}  // namespace

void ArrangeHeap() {
  malloc_trim(0);  // what an earlier run has left
  ReserveLargePages();
  mallopt(M_MMAP_THRESHOLD, Megabyte / 4);  // the memory of pictures returns to the system when they are freed
}

}  // namespace engine
