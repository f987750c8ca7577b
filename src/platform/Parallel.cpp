#include "platform/Parallel.h"

#include <atomic>
#include <condition_variable>
#include <exception>
#include <mutex>

#include <QThread>
#include <QThreadPool>

namespace {

// Shared by all that take part. A thread that arrives when everything is given out only lets go of it.
class Job {
public:
  Job(int count, int piece, const std::function<void(int, int)>& work)
      : m_count(count), m_piece(piece), m_work(work), m_left((count + piece - 1) / piece) {}

  void Work() {
    for (int begin = Take(); begin < m_count; begin = Take()) {
      try {
        if (!m_failed) m_work(begin, std::min(begin + m_piece, m_count));
      } catch (...) {
        const std::scoped_lock lock(m_mutex);
        if (!m_failed.exchange(true)) m_error = std::current_exception();
      }
      const std::scoped_lock lock(m_mutex);
      if (--m_left == 0) m_done.notify_all();
    }
  }

  void Finish() {
    std::unique_lock lock(m_mutex);
    m_done.wait(lock, [this] { return m_left == 0; });
    if (m_error) std::rethrow_exception(m_error);
  }

private:
  int Take() {
    const int piece = m_next.fetch_add(1);
    return piece < (m_count + m_piece - 1) / m_piece ? piece * m_piece : m_count;
  }

  const int m_count;
  const int m_piece;
  // The caller's own, which stays until Finish: after that nobody gets a piece.
  const std::function<void(int, int)>& m_work;
  std::atomic<int> m_next = 0;
  std::atomic<bool> m_failed = false;
  std::mutex m_mutex;
  std::condition_variable m_done;
  int m_left;
  std::exception_ptr m_error;
};

// The toolkit's own pool is not for this: it converts pictures on threads of that pool and waits for them,
// while all of them could be at work here, waiting for that very picture.
QThreadPool& Workers() {
  static QThreadPool pool;
  return pool;
}

}  // namespace

void ParallelFor(int count, int grain, const std::function<void(int, int)>& work) {
  if (count <= 0) return;
  // Some pieces more than threads, so that a late or slow thread holds nobody up.
  const int threads = std::max(1, QThread::idealThreadCount());
  const int piece = std::max({grain, count / (4 * threads), 1});
  const int pieces = (count + piece - 1) / piece;
  if (pieces == 1) return work(0, count);
  const auto job = std::make_shared<Job>(count, piece, work);
  for (int i = 1; i < std::min(pieces, threads); ++i)
    if (!Workers().tryStart([job] { job->Work(); })) break;
  job->Work();
  job->Finish();
}

int RowGrain(int width) { return std::max(1, 50'000 / std::max(width, 1)); }
