#pragma once

#include "services/game_server.h"

struct SavePayload {
  std::string TableName;
  Json DataToSave;
  std::string RowInDate;  // empty: a new row
};
struct SaveResult {
  bool IsSuccess = false;
  std::string Message;                              // empty on success
  OrderedMap<std::string, std::string> RowInDates;  // by table
};
struct LoadPayload {
  std::string TableName;
  Json LoadedData;
  std::string RowInDate;
};
struct LoadResult {
  bool IsSuccess = false;
  std::string Message;
  std::vector<LoadPayload> Payloads;
};

// The one queue to the server's rows. Once a frame it takes all writes that wait, else all reads, merges what concerns
// the same table, and sends it in transactions of up to 10 tables; the next batch waits until all of them have
// answered. A batch of writes is taken up whole or not at all, however many tables it has and whenever the game ends.
class TransactionRequestProcessor : public Component {
 public:
  static constexpr int MaxNumBackendTransaction = 10;
  static constexpr auto GameInfoNotFound = "gameInfoNotFound";

  Answer<SaveResult> Save(std::vector<SavePayload> payloads, bool isAsync);
  Answer<LoadResult> Load(std::vector<std::string> tableNames, bool isAsync);
  void Tick();
  void SendNow();  // without a further frame: what is on its way goes along once more
  bool IsProcessing() const { return _isProcessing; }
  void Dispose();  // what waits or is on its way fails

 private:
  struct Request {
    std::vector<SavePayload> Payloads;
    std::vector<std::string> TableNames;
    std::optional<Answer<SaveResult>> Saved;
    std::optional<Answer<LoadResult>> Loaded;
    bool IsAsync = false;
    void Fail(const std::string& message) const;
  };
  using Requests = std::vector<Request>;

  Task<> Write(bool isAsync);
  Task<> Read(bool isAsync);
  static std::string MessageOf(const std::vector<ServerResult>& results);

  Requests _waiting, _inFlight;
  bool _isProcessing = false;
};
