#pragma once

// Sets flush-to-zero and denormals-are-zero on this thread for a scope: a filter that rings out would otherwise run
// many times slower.
class MFlushDenormals {
public:
    MFlushDenormals();
    ~MFlushDenormals();
    MFlushDenormals(const MFlushDenormals&) = delete;
    MFlushDenormals& operator=(const MFlushDenormals&) = delete;

private:
    unsigned previous;
};
