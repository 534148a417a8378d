#pragma once

class TransactionRequestProcessor;

// Saves at the end of every frame, and sends everything that is dirty to the server every ten minutes.
class PeriodicSaveWorker : public Component {
 public:
  void Initialize(TransactionRequestProcessor& processor);

 private:
  Task<> SaveEveryFrame();
  Task<> SaveForSafety();
  Ref<TransactionRequestProcessor> _processor;
};
