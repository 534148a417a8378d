/*
 * Queues requests for the server's rows and sends them in batches. `Save` and `Load` only add to
 * `_waiting`; `Tick` moves the writes, or else the reads, to `_inFlight` and starts the routine
 * that merges, sends and answers them. While `_isProcessing` is set, no other batch starts.
 * Answers are matched to tables by position, so calls, replies and payloads must keep the same
 * order throughout.
 */
#include "game/save/transaction_request_processor.h"

#include "game/server/backend_extension.h"

namespace {
constexpr auto UnknownFailure = "Transaction failed due to unknown error.";

constexpr size_t MaxCalls = TransactionRequestProcessor::MaxNumBackendTransaction;

// Waits for the answer at once if the request is not asynchronous.
Reply Sent(Reply reply, bool isAsync) {
  if (!isAsync) reply.Wait();
  return reply;
}

Task<std::vector<ServerResult>> ReadRows(std::vector<RowCall> calls, bool isAsync) {
  std::vector<Reply> replies;
  std::vector<ServerResult> results;
  // 25 tables go out as 10, 10 and 5. Asynchronous parts are all sent before the first answer is
  // awaited.
  for (size_t i = 0; i < calls.size(); i += MaxCalls) {
    auto end = std::min(calls.size(), i + MaxCalls);
    replies.push_back(Sent(GameServer::Read({calls.begin() + i, calls.begin() + end}), isAsync));
  }
  for (auto& reply : replies) results.push_back(co_await reply);
  co_return results;
}

// ---- batches of more tables than a transaction takes

// The first transaction contains all tables. Those beyond its limit are stored in this column of its first row, and a
// second transaction moves them to their own rows. If that one never arrives, reading finds them in the column.
constexpr auto RidersColumn = "riders";

Task<std::vector<ServerResult>> WriteRows(std::vector<RowCall> calls, bool isAsync) {
  std::vector<RowCall> riders;
  // Of 12 tables, the first 10 keep their own calls, and the last 2 travel inside the first row.
  if (calls.size() > MaxCalls) {
    riders.assign(calls.begin() + MaxCalls, calls.end());
    calls.resize(MaxCalls);
    for (auto& rider : riders) calls[0].Data[RidersColumn][rider.Table] = rider.Data;
  }
  std::vector<ServerResult> results;
  results.push_back(co_await Sent(GameServer::Write(calls), isAsync));
  if (riders.empty() || !results[0].IsSuccess) co_return results;
  // The first row may be new, so its key is taken from the answer rather than from the call.
  auto carrier = results[0].Data.at("Responses").at(0).at("inDate");
  // Clears the column in the same transaction that writes the riders' own rows, so they are never
  // missing from both places. This call counts towards that transaction's limit.
  riders.push_back({calls[0].Table, carrier, calls[0].OwnerId, {{RidersColumn, nullptr}}});
  results.push_back(co_await Sent(GameServer::Write(riders), isAsync));
  co_return results;
}

std::string StampOf(const Json& row) { return BackendExtension::TextOf(row, "savedAt"); }

void SeatRiders(OrderedMap<std::string, LoadPayload>& payloads) {
  for (auto& [table, carrier] : payloads) {
    auto column = carrier.LoadedData.find(RidersColumn);
    if (column == carrier.LoadedData.end()) continue;
    // Copied, since erasing the column would destroy the riders. It must go before the table reads
    // its row.
    auto riders = *column;
    carrier.LoadedData.erase(column);
    for (auto& [name, rider] : riders.items()) {
      auto payload = payloads.Find(name);
      // A rider counts only if it is newer than the table's own row; otherwise an old column would
      // undo a later save. Stamps are compared as text, so their form must sort by time.
      if (!payload || !rider.is_object() || StampOf(rider) <= StampOf(payload->LoadedData)) continue;
      payload->LoadedData.update(rider);  // columns that were not sent stay
      // The rider was stored in the damaged row, so the mark holds for its data too.
      if (carrier.LoadedData.contains(DamagedRowMark)) payload->LoadedData[DamagedRowMark] = true;
    }
  }
}
}  // namespace

void TransactionRequestProcessor::Request::Fail(const std::string& message) const {
  if (Saved) Saved->Give(SaveResult{false, message});
  if (Loaded) Loaded->Give(LoadResult{false, message});
}

Answer<SaveResult> TransactionRequestProcessor::Save(std::vector<SavePayload> payloads, bool isAsync) {
  Answer<SaveResult> saved;
  _waiting.push_back({.Payloads = std::move(payloads), .Saved = saved, .IsAsync = isAsync});
  return saved;
}

Answer<LoadResult> TransactionRequestProcessor::Load(std::vector<std::string> tableNames, bool isAsync) {
  Answer<LoadResult> loaded;
  _waiting.push_back({.TableNames = std::move(tableNames), .Loaded = loaded, .IsAsync = isAsync});
  return loaded;
}

void TransactionRequestProcessor::Tick() {
  if (_isProcessing || _waiting.empty()) return;
  auto isWrite = [](auto& request) { return request.Saved.has_value(); };
  // Writes go first, so a read that waits along with them finds their result on the server.
  bool isWriting = std::ranges::any_of(_waiting, isWrite);
  for (auto& request : std::exchange(_waiting, {}))
    (isWrite(request) == isWriting ? _inFlight : _waiting).push_back(std::move(request));
  // A single request that cannot wait makes the whole batch synchronous.
  bool isAsync = std::ranges::all_of(_inFlight, &Request::IsAsync);
  // Set before the start: a routine that finishes at once clears it, and setting it afterwards
  // would block the queue.
  _isProcessing = true;
  StartRoutine("Batch", isWriting ? Write(isAsync) : Read(isAsync));
}

void TransactionRequestProcessor::SendNow() {
  StopRoutine("Batch");
  _isProcessing = false;
  // Unanswered requests come before the waiting ones, so that the newer data of a table still wins
  // when `Write` merges them. If both kinds are queued, `Tick` sends the writes and the reads stay
  // for a later call.
  _inFlight.insert(_inFlight.end(), _waiting.begin(), _waiting.end());
  _waiting = std::exchange(_inFlight, {});
  for (auto& request : _waiting) request.IsAsync = false;
  Tick();
}

std::string TransactionRequestProcessor::MessageOf(const std::vector<ServerResult>& results) {
  for (auto& result : results)
    if (!result.IsSuccess) return BackendExtension::ToResultString(result);
  // Reached by `Read` when each call succeeded but rows are missing.
  return UnknownFailure;
}

Task<> TransactionRequestProcessor::Write(bool isAsync) {
  OrderedMap<std::string, SavePayload> payloads;  // the latest of each table
  // A later payload replaces the earlier one as a whole; columns are not merged.
  for (auto& request : _inFlight)
    for (auto& payload : request.Payloads) payloads[payload.TableName] = payload;
  std::vector<RowCall> calls;
  for (auto& [table, payload] : payloads)
    calls.push_back({table, payload.RowInDate, GameServer::UserRow(), payload.DataToSave});

  auto results = co_await WriteRows(calls, isAsync);
  SaveResult saved{std::ranges::all_of(results, &ServerResult::IsSuccess)};
  auto table = payloads.begin();
  // With 12 tables there are 13 responses. The last belongs to the cleared column and is dropped,
  // as no table is left for it.
  for (auto& result : results)
    for (auto& row : result.Data.value("Responses", Json::array()))
      if (table != payloads.end()) saved.RowInDates[(table++)->first] = row.value("inDate", "");
  if (!saved.IsSuccess) saved = {false, MessageOf(results)};
  // The state is reset before the answers are given, so a receiver can queue and send new requests
  // without repeating these.
  _isProcessing = false;
  for (auto& request : std::exchange(_inFlight, {})) request.Saved->Give(saved);
}

Task<> TransactionRequestProcessor::Read(bool isAsync) {
  OrderedMap<std::string, LoadPayload> payloads;
  std::vector<RowCall> calls;
  for (auto& request : _inFlight)
    for (auto& table : request.TableNames)
      if (payloads.emplace(table).second) calls.push_back({.Table = table, .OwnerId = GameServer::UserRow()});

  auto results = co_await ReadRows(calls, isAsync);
  auto payload = payloads.begin();
  for (auto& result : results)
    for (auto& row : result.Data.value("Responses", Json::array()))
      if (payload != payloads.end()) {
        payload->second = {payload->first, row, row.is_object() ? row.value("inDate", "") : ""};
        ++payload;
      }
  SeatRiders(payloads);
  _isProcessing = false;
  auto requests = std::exchange(_inFlight, {});
  // Fewer rows than tables also fails the batch, since the remaining payloads would be empty. A
  // missing game info gets its own message, by which callers can tell a new player from an error.
  if (payload != payloads.end() || !std::ranges::all_of(results, &ServerResult::IsSuccess)) {
    bool isNewPlayer = std::ranges::any_of(results, BackendExtension::IsGameInfoNotFound);
    for (auto& request : requests) request.Fail(isNewPlayer ? GameInfoNotFound : MessageOf(results));
    co_return;
  }
  for (auto& request : requests) {
    LoadResult loaded{true};
    for (auto& table : request.TableNames) loaded.Payloads.push_back(payloads.at(table));
    request.Loaded->Give(std::move(loaded));
  }
}

void TransactionRequestProcessor::Dispose() {
  // Stopped first, so that no routine answers requests that are failed below.
  StopRoutines();  // later answers are ignored
  _isProcessing = false;
  for (auto queue : {&_inFlight, &_waiting})
    for (auto& request : std::exchange(*queue, {})) request.Fail("Request dropped");
}
