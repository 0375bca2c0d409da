#pragma once

// While it lives, this thread's floating-point unit takes denormal numbers as zero: a filter that rings out would
// otherwise run many times slower.
class MFlushDenormals {
public:
    MFlushDenormals();
    ~MFlushDenormals();
    MFlushDenormals(const MFlushDenormals&) = delete;
    MFlushDenormals& operator=(const MFlushDenormals&) = delete;

private:
    unsigned previous;
};
