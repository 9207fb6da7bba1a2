#include <cstdio>
int main() { std::puts("client"); }
